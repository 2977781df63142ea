import { canvas2Blob, loadFileImage } from '../image-preview/picture';

/**
 * Makes a picture fit into the largest width and height, of which either may be missing. One that fits is
 * exported anew all the same, as the server gets pictures of one kind only; without limits it stays as it is.
 */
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
