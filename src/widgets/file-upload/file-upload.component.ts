import { Component, type OnInit, booleanAttribute, inject, input } from '@angular/core';
import { resolveRelativeUrl } from '@api/image-url';
import { Tap } from '@app/navigation';
import { failIfGivenUp, inPreparation, takesItsTime } from '@shared/work';
import { showPreviewDialog } from '../image-preview/show-preview-dialog';
import { ModalDlgService } from '../modal-dialog/modal-dlg.service';
import { minPicture } from './shrink-picture';

/** What the server answers to an upload. */
interface TempFile {
  fileId: string;
  /** With `expireTime` and `sign` a picture can be looked at before a record names it. */
  expireTime?: number;
  sign?: string;
}

/** Where an uploaded picture is to be seen until a record that names it is saved. */
export function previewUrl({ fileId, expireTime, sign }: TempFile): string {
  return resolveRelativeUrl(`attachment/temp/${fileId}?expireTime=${expireTime}&sign=${sign}`);
}

/** Milliseconds for which a picture may be on its way; a slow connection needs most of a minute. */
const patience = 60_000;

/** How an upload ended. */
export interface UploadResult {
  /** 0: stored, 1: failed. */
  ret: 0 | 1;
  errMsg?: string;
  /** The ids of the stored pictures. */
  fileId: string[];
  /** The server's answers to all uploads of this element, by file id. */
  tempFiles: Record<string, TempFile>;
}

/** A picture on its way, until its page is done with it. */
interface Delivery {
  calledOff: AbortController;
  ended: Promise<unknown>;
}

/**
 * For each address the picture that was chosen last, which is the only one that counts. The one before it may come from
 * a page that was left meanwhile.
 */
const newest = new Map<string, Delivery>();

/**
 * Turns an element into a button that uploads a picture: `<div file-uploader [url]="…" [done]="…">…</div>`. A
 * page that refuses the tap on the element (`preventDefault`) keeps the choice of pictures closed. Whoever chooses
 * another picture while one is on its way has replaced it: `done` hears of the last one only, unless there may be
 * `several`.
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
  /** The address to upload to, on the app's server unless it names another one. What it is at the start counts. */
  readonly url = input<string>();
  /** The form field that carries the picture. */
  readonly name = input<string>();
  /** The next picture waits for what this returns. */
  readonly done = input<(result: UploadResult) => unknown>();
  readonly several = input(false, { transform: booleanAttribute });
  /** False uploads the picture without showing it first. */
  readonly preview = input<boolean>();
  /** Lets the user crop the picture, to `width` and `height`. */
  readonly edit = input<boolean>();
  readonly width = input<number | string>();
  readonly height = input<number | string>();
  readonly title = input<string>();
  /** Larger pictures are made smaller. */
  readonly maxWidth = input<number>();
  readonly maxHeight = input<number>();
  /** Callers give it; the choice of files stays free. */
  readonly accept = input<string>();

  private readonly dialogs = inject(ModalDlgService);
  private readonly waiting = new Tap({ overlay: '图片上传中' });
  private readonly tempFiles: Record<string, TempFile> = {};
  private address = '';
  /** The uploads under way. Each resolves with whether nothing is missing: the picture was stored, or given up. */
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
    // So that the same picture can be chosen again.
    chooser.value = '';
    if (!file) return;

    // From the choice on: whoever goes on as soon as the preview closes has chosen this picture, too.
    const upload = this.store(file);
    this.uploads.add(upload);
    await upload.finally(() => this.uploads.delete(upload));
  }

  /** The page waits for the pictures under way. Resolves with whether all were stored; `done` has heard of each. */
  async allStored(): Promise<boolean> {
    const uploads = [...this.uploads];
    let stored = !uploads.length;
    const wait = async () => {
      const all = Promise.all(uploads);
      takesItsTime(all);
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

  /** The page may still be saving the `former` picture. */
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

  /** Posts a picture. The address says all that the server needs, so it goes past the app's own headers. */
  private async upload(picture: Blob, fileName: string, calledOff?: AbortSignal): Promise<UploadResult> {
    const { tempFiles } = this;
    try {
      calledOff?.throwIfAborted();
      const request = new AbortController();
      for (const end of [AbortSignal.timeout(patience), calledOff]) {
        end?.addEventListener('abort', () => request.abort());
      }
      const body = new FormData();
      body.append(this.name() || 'tmpFile', picture, fileName);
      // No guard, since nobody gives an upload up: it notes that one is sent, which `appFile` must not cut off.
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
