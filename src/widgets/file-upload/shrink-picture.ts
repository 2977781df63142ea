import { canvas2Blob, loadFileImage } from '../image-preview/picture';

/** With `maxWidth` or `maxHeight`, converts the picture to PNG, and scales it down if it is larger. */
export async function minPicture(picture: Blob, maxWidth?: number, maxHeight?: number): Promise<Blob> {
  if (!maxWidth && !maxHeight) return picture;
  const image = await loadFileImage(picture);
  const { naturalWidth: width, naturalHeight: height } = image;
  const divisor = Math.max(1, width / (maxWidth || Infinity), height / (maxHeight || Infinity));
  const canvas = document.createElement('canvas');
  canvas.width = width / divisor;
  canvas.height = height / divisor;
  canvas.getContext('2d')!.drawImage(image, 0, 0, canvas.width, canvas.height);
  return canvas2Blob(canvas);
}
