import { type ModalDlgService } from '../modal-dialog/modal-dlg.service';
import { previewImagePage } from '../pages';
import { type PreviewParams } from './preview-image.page';

/** Resolves with undefined if the user cancels, or if a picture can't be loaded. */
export function showPreviewDialog(dialogs: ModalDlgService, params: PreviewParams): Promise<Blob[] | undefined> {
  return dialogs.createDialog({ page: previewImagePage, scope: params });
}
