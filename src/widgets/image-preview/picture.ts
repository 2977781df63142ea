/** A chosen file, or the address of a picture. */
export type PictureSource = Blob | string;

/** Shows a picture before its upload. */
export abstract class Picture {
  failed = false;
  private drawn?: Promise<void>;

  protected begin(drawing: Promise<void>): void {
    this.drawn = drawing;
    drawing.catch(() => (this.failed = true));
  }

  /** The file to upload. Rejects if the picture couldn't be loaded. */
  async toBlob(): Promise<Blob> {
    await this.drawn;
    return this.export();
  }

  protected abstract export(): Promise<Blob>;
}

/** Photos need no rotation, because the browser applies their EXIF orientation. */
export async function loadFileImage(source: PictureSource): Promise<HTMLImageElement> {
  const image = new Image();
  image.src = typeof source === 'string' ? source : URL.createObjectURL(source);
  try {
    await image.decode();
    return image;
  } finally {
    if (typeof source !== 'string') URL.revokeObjectURL(image.src);
  }
}

export function canvas2Blob(canvas: HTMLCanvasElement, type?: string): Promise<Blob> {
  return new Promise((resolve, reject) =>
    canvas.toBlob((blob) => (blob ? resolve(blob) : reject(new Error('The picture can not be exported'))), type),
  );
}
