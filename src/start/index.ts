// These steps run once, in this order, before the app's own code.
import { quietConsole } from './quiet-console';
import { recordDingTalkCompany } from './dingtalk';
import { startPageTracker } from './page-tracker';
import { keepSystemFile } from './system-file';
import { nameAndroidApp } from './android-app';
import { markMissingPictures } from './missing-pictures';
import { tellMissingStorage } from './missing-storage';
import { readNumbersPlainly } from './plain-numbers';
import { keepEventProperties } from './zone-settings';

quietConsole();
keepEventProperties();
tellMissingStorage();
// May remove the stored login of another company, so it must run before the app's code reads that
// login.
recordDingTalkCompany();
startPageTracker();
keepSystemFile();
nameAndroidApp();
// Pictures that failed before this call stay unmarked, because the listeners are only added here.
markMissingPictures();
readNumbersPlainly();
