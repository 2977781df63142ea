import { Injectable } from '@angular/core';
import { StorageService as Stores } from '@shared/storage.service';

/** @deprecated Declare the key with `@shared/stored-key`. */
@Injectable({ providedIn: 'root' })
export class StorageService extends Stores {}
