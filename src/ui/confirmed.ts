import { type Overlays } from '@app/navigation';

interface Question {
  title?: string;
  message?: string;
  cssClass?: string;
  no?: string;
  yes?: string;
}

/** Returns true only if the user taps the second button. */
export async function confirmed(
  overlays: Overlays,
  { no = '取消', yes = '确定', ...texts }: Question,
): Promise<boolean> {
  const buttons = [
    { text: no, role: 'cancel' },
    { text: yes, role: 'confirm' },
  ];
  const { role } = await overlays.alert({ ...texts, buttons }).closed;
  return role === 'confirm';
}
