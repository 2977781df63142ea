interface Complaint {
  message: string;
  /** What was typed is of no use. */
  clearsPrice?: true;
}

/** The first thing that is wrong with an agreed price. One that was stored and not touched may have any length. */
export function complaintAbout(cityName: string, price: string, isTyped: boolean): Complaint | undefined {
  if (!cityName) return { message: '城市不得为空' };
  if (!price || (!isTyped && !Number(price))) return { message: '协议价格不得为空' };
  if (!/^\d+(\.\d+)?$/.test(price) || !Number(price)) return { message: '输入有效价格', clearsPrice: true };
  if (isTyped && price.length > 4) return { message: '协议价格不能超过4位', clearsPrice: true };
  return Number.isInteger(Number(price)) ? undefined : { message: '不能输入小数', clearsPrice: true };
}
