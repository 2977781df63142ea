/** The first thing that is wrong with an agreed price. One that was stored and not touched may have any length. */
export function complaintAbout(cityName: string, price: string, isTyped: boolean): string | undefined {
  if (!cityName) return '城市不得为空';
  if (!price || (!isTyped && !Number(price))) return '协议价格不得为空';
  if (!/^\d+(\.\d+)?$/.test(price) || !Number(price)) return '输入有效价格';
  if (isTyped && price.length > 4) return '协议价格不能超过4位';
  return Number.isInteger(Number(price)) ? undefined : '不能输入小数';
}
