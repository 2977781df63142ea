import { Component, type OnInit, booleanAttribute, inject, input } from '@angular/core';
import { resolveRelativeUrl } from '@api/image-url';
import { Tap } from '@app/navigation';
import { failIfGivenUp, inPreparation, pauseTimeout } from '@shared/work';
import { showPreviewDialog } from '../image-preview/show-preview-dialog';
import { ModalDlgService } from '../modal-dialog/modal-dlg.service';
import { minPicture } from './shrink-picture';

/** The server's answer to an upload. */
interface TempFile {
  fileId: string;
  /** `expireTime` and `sign` give access to the picture until a saved record contains its id. */
  expireTime?: number;
  sign?: string;
}

/** The address of an uploaded picture until a record with this picture is saved. */
export function previewUrl({ fileId, expireTime, sign }: TempFile): string {
  return resolveRelativeUrl(`attachment/temp/${fileId}?expireTime=${expireTime}&sign=${sign}`);
}

/** In milliseconds. A slow connection needs almost a minute. */
const uploadTimeout = 60_000;

export interface UploadResult {
  /** 0: uploaded, 1: failed. */
  ret: 0 | 1;
  errMsg?: string;
  /** The picture's id, or empty if the upload failed. */
  fileId: string[];
  /** The server's answers to all uploads of this component, by file id. */
  tempFiles: Record<string, TempFile>;
}

/** An upload that is running, or whose result the page is still processing. */
interface Delivery {
  calledOff: AbortController;
  ended: Promise<unknown>;
}

/**
 * The newest upload for each upload address. A new upload cancels the previous one, even if the user has left and
 * reopened the page meanwhile.
 */
const newest = new Map<string, Delivery>();

/**
 * Turns an element into a button that uploads a picture: `<div file-uploader [url]="…" [done]="…">…</div>`. To prevent
 * the choice of a picture, call `preventDefault()` on the tap. A new picture cancels the previous upload, unless
 * `several` is set.
 */
@Component({
  selector: '[file-uploader]',
  template: `
    <ng-content />
    @if (uploads.size) {
      <span class="busy" role="status" aria-label="正在上传"></span>
    }
    <input #chooser type="file" [attr.aria-label]="title() || '选择图片'" (change)="chosen(chooser)" />
  `,
  styleUrl: './file-upload.component.scss',
})
export class FileUploadComponent implements OnInit {
  /** An address without a host name is on the app's server. Later changes of this input have no effect. */
  readonly url = input<string>();
  /** The name of the form field for the picture. */
  readonly name = input<string>();
  /** If this callback returns a promise, the next result waits for the promise, unless `several` is set. */
  readonly done = input<(result: UploadResult) => unknown>();
  readonly several = input(false, { transform: booleanAttribute });
  /** If false, the picture is uploaded without a preview. */
  readonly preview = input<boolean>();
  /** Whether the user can crop the picture in the preview, to `width` and `height`. */
  readonly edit = input<boolean>();
  readonly width = input<number | string>();
  readonly height = input<number | string>();
  readonly title = input<string>();
  /** Pictures that exceed `maxWidth` or `maxHeight` are scaled down. */
  readonly maxWidth = input<number>();
  readonly maxHeight = input<number>();
  /** Has no effect: the user can choose any file. Some pages set it. */
  readonly accept = input<string>();

  private readonly dialogs = inject(ModalDlgService);
  private readonly waiting = new Tap({ overlay: '图片上传中' });
  private readonly tempFiles: Record<string, TempFile> = {};
  private address = '';
  /** Each upload resolves with false if it failed, and with true if it succeeded or was cancelled. */
  protected readonly uploads = new Set<Promise<boolean>>();

  ngOnInit(): void {
    this.initComponent();
  }

  private initComponent(): void {
    const url = this.url() || '/proj/zid-arerad/upload/ajax-upload-file?type=image';
    this.address = /^https?:\/\//.test(url) ? url : resolveRelativeUrl(url);
  }

  protected async chosen(chooser: HTMLInputElement): Promise<void> {
    const [file] = chooser.files ?? [];
    // Otherwise, the user couldn't choose the same picture again.
    chooser.value = '';
    if (!file) return;

    // Add the upload before the preview opens, because the user may submit the form right after closing the preview.
    const upload = this.store(file);
    this.uploads.add(upload);
    await upload.finally(() => this.uploads.delete(upload));
  }

  /** Waits for the running uploads and their `done` callbacks. Resolves with true if no upload failed. */
  async allStored(): Promise<boolean> {
    const uploads = [...this.uploads];
    let stored = !uploads.length;
    const wait = async () => {
      const all = Promise.all(uploads);
      pauseTimeout(all);
      stored = (await all).every(Boolean);
    };
    if (!stored) await this.waiting.run(wait);
    return stored;
  }

  private async store(file: File): Promise<boolean> {
    const [picture] = this.preview() === false ? [file] : ((await this.show(file)) ?? []);
    if (!picture) return true;
    if (this.several()) return this.deliver(picture, file.name);
    const former = newest.get(this.address);
    former?.calledOff.abort();
    const calledOff = new AbortController();
    const delivered = this.deliver(picture, file.name, calledOff.signal, former?.ended);
    newest.set(this.address, { calledOff, ended: delivered.catch(() => {}) });
    return delivered;
  }

  /** `done` isn't called before the page has processed the result of the `former` upload. */
  private async deliver(picture: Blob, fileName: string, calledOff?: AbortSignal, former?: Promise<unknown>) {
    const result = await this.upload(await this.shrink(picture), fileName, calledOff);
    await former;
    if (calledOff?.aborted) return true;
    await this.done()?.(result);
    return !result.ret;
  }

  private show(file: File): Promise<Blob[] | undefined> {
    return showPreviewDialog(this.dialogs, {
      files: [file],
      title: this.title(),
      editable: this.edit(),
      width: this.width(),
      height: this.height(),
    });
  }

  private async shrink(picture: Blob): Promise<Blob> {
    if (!picture.type.includes('image')) return picture;
    try {
      return await minPicture(picture, this.maxWidth(), this.maxHeight());
    } catch (error) {
      console.warn('minPicture throw error:', error);
      return picture;
    }
  }

  /** Uses `fetch`, because the server needs none of the headers that the app's HTTP client adds. */
  private async upload(picture: Blob, fileName: string, calledOff?: AbortSignal): Promise<UploadResult> {
    const { tempFiles } = this;
    try {
      calledOff?.throwIfAborted();
      const request = new AbortController();
      for (const end of [AbortSignal.timeout(uploadTimeout), calledOff]) {
        end?.addEventListener('abort', () => request.abort());
      }
      const body = new FormData();
      body.append(this.name() || 'tmpFile', picture, fileName);
      // Registers the upload, so that the app doesn't abort it with `window.stop()` while loading a page's code.
      inPreparation(failIfGivenUp);
      const answer = await fetch(this.address, { method: 'POST', body, signal: request.signal });
      const stored: TempFile = await answer.json();
      if (!answer.ok || !stored.fileId) throw new Error(`The server answered ${answer.status}`);
      tempFiles[stored.fileId] = stored;
      return { ret: 0, fileId: [stored.fileId], tempFiles };
    } catch (error) {
      console.warn('upload failed:', error);
      return { ret: 1, errMsg: '上传失败', fileId: [], tempFiles };
    }
  }
}
