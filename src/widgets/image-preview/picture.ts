/** A picture that the user chose, or the address of one. */
export type PictureSource = Blob | string;

/** A picture on the screen, as the user has placed it. */
export abstract class Picture {
  /** It could not be loaded. */
  failed = false;
  private drawn?: Promise<void>;

  protected begin(drawing: Promise<void>): void {
    this.drawn = drawing;
    drawing.catch(() => (this.failed = true));
  }

  /** What is to be uploaded, once it is drawn. Fails when the picture could not be loaded. */
  async toBlob(): Promise<Blob> {
    await this.drawn;
    return this.export();
  }

  protected abstract export(): Promise<Blob>;
}

/** Loads a picture. It comes upright: the browser turns photos as their orientation tag says. */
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
