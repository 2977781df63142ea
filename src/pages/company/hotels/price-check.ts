/** The message for the first error in the form. A price that the user hasn't edited may have any length. */
export function problemWith(cityName: string, price: string, isTyped: boolean): string | undefined {
  if (!cityName) return '城市不得为空';
  if (!price || (!isTyped && !Number(price))) return '协议价格不得为空';
  if (!/^\d+(\.\d+)?$/.test(price) || !Number(price)) return '输入有效价格';
  if (isTyped && price.length > 4) return '协议价格不能超过4位';
  return Number.isInteger(Number(price)) ? undefined : '不能输入小数';
}
