/** Fields for amounts, numbers and addresses, as opposed to prose and passwords. */
const fields = 'input:is([inputmode], [type=tel], [spellcheck=false]):not([autocomplete*=password])';

/** A keyboard for Chinese may write １２．５. In a field for numbers that reads 12.5, before any page hears of it. */
export function readNumbersPlainly(): void {
  const read = ({ type, target, isComposing }: Event & { isComposing?: boolean }) => {
    if (isComposing || !(target instanceof HTMLInputElement) || !target.matches(fields)) return;
    const { value, selectionEnd } = target;
    const plain = value.normalize('NFKC');
    if (plain === value) return;
    target.value = plain;
    target.setSelectionRange(selectionEnd, selectionEnd);
    // No other event tells of what the keyboard has put together.
    if (type === 'compositionend') target.dispatchEvent(new Event('input', { bubbles: true }));
  };
  for (const type of ['input', 'compositionend']) document.addEventListener(type, read, true);
}
