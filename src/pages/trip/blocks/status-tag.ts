import { EApproveStatus, EApproveStatus2Text } from '@models/approval/approval.enums';

/** A `cf-tag` element. `tone` is the CSS class for its colour. */
export interface Tag {
  text: string;
  tone: '' | 'mark' | 'done' | 'warn' | 'off';
}

const tones: Partial<Record<EApproveStatus, Tag['tone']>> = {
  [EApproveStatus.WAIT_APPROVE]: 'mark',
  [EApproveStatus.PASS]: 'done',
  [EApproveStatus.REJECT]: 'warn',
};

/** The status of an approval request, as the applicant sees it. */
export function statusTag(status: EApproveStatus): Tag {
  return { text: EApproveStatus2Text[status] ?? '', tone: tones[status] ?? 'off' };
}
