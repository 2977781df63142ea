export { ApprovalPrompts } from './approval-prompts.service';
export { ApprovalService } from './approval.service';
export { approveToTripApprove } from './approve-to-trip-approve';
