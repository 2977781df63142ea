/** Fields for amounts, numbers and addresses, but not those for prose or passwords. */
const fields = 'input:is([inputmode], [type=tel], [spellcheck=false]):not([autocomplete*=password])';

/** Chinese keyboards may write １２．５. The pages read 12.5 instead. */
export function readNumbersPlainly(): void {
  const read = ({ type, target, isComposing }: Event & { isComposing?: boolean }) => {
    if (isComposing || !(target instanceof HTMLInputElement) || !target.matches(fields)) return;
    const { value, selectionEnd } = target;
    const plain = value.normalize('NFKC');
    if (plain === value) return;
    target.value = plain;
    target.setSelectionRange(selectionEnd, selectionEnd);
    // The browser sends no `input` event after `compositionend`, so send one for the changed text.
    if (type === 'compositionend') target.dispatchEvent(new Event('input', { bubbles: true }));
  };
  for (const type of ['input', 'compositionend']) document.addEventListener(type, read, true);
}
