import { type Overlays } from '@app/navigation';

interface Question {
  title?: string;
  message?: string;
  cssClass?: string;
  no?: string;
  yes?: string;
}

/** Asks in an alert. Closing it in any other way than by the second button means no. */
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
