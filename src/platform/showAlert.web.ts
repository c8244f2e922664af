/*
 * Builds a modal `dialog` outside React for each call, and runs the chosen button's `onPress`
 * after it has closed. A click on a button, the Escape key and the back button all end in `close`,
 * the latter two through `dismiss`, which needs a cancel choice. The back press is taken before
 * the dialog shows and released in `close` before the handler runs. Alerts share only the style
 * sheet, which is added once.
 */
import type { AlertButton } from './alertButton';
import { noteScreenChange } from './SecondTapGuard';
import { takeBackPress } from './takeBackPress';

// Uses a native `dialog`: it renders above everything, traps focus and works even if the React tree has
// crashed. System colours follow the colour scheme.
const styleSheet = `
.app-alert { box-sizing: border-box; width: 290px; max-width: calc(100vw - 48px); max-height: 80vh; margin: auto;
  padding: 0; border: 0; border-radius: 16px; overflow: auto; color-scheme: light dark; background: light-dark(#fff, #2e2835);
  color: light-dark(#1c1825, #fff); font: 14px/19px Inter-Regular, system-ui, sans-serif; text-align: center;
  overflow-wrap: anywhere;
  box-shadow: 0 12px 40px rgb(0 0 0 / 30%); outline: 0; animation: app-alert 150ms ease-out; }
.app-alert::backdrop { background: rgb(0 0 0 / 40%); animation: app-alert-backdrop 150ms; }
.app-alert h2 { margin: 20px 20px 0; font: 17px/22px Inter-SemiBold, system-ui, sans-serif; text-wrap: balance; }
.app-alert p { margin: 6px 20px 0; color: light-dark(#546473, #a9aeba); white-space: pre-line; }
.app-alert div { display: flex; flex-wrap: wrap; margin-top: 20px; }
.app-alert button { flex: 1 1 50%; min-height: 46px; padding: 8px 12px; border: 0; margin: 0; cursor: pointer;
  border-top: 1px solid light-dark(#d9dadf, #443b50); background: none; color: light-dark(#6a54b0, #b9a5f0);
  font: 16px/20px Inter-Regular, system-ui, sans-serif; }
.app-alert div:not(.stacked) button + button { border-left: 1px solid light-dark(#d9dadf, #443b50); }
.app-alert .stacked button { flex-basis: 100%; }
.app-alert button.strong { font-family: Inter-SemiBold, system-ui, sans-serif; }
.app-alert button.destructive { color: light-dark(#c4122f, #ff7a8c); }
.app-alert button:hover, .app-alert button:active { background: light-dark(#f3f3f5, #3d3448); }
.app-alert button:focus-visible { outline: 2px solid currentColor; outline-offset: -4px; border-radius: 8px; }
@keyframes app-alert { from { opacity: 0; transform: scale(1.06); } }
@keyframes app-alert-backdrop { from { opacity: 0; } }
@media (prefers-reduced-motion: reduce) { .app-alert, .app-alert::backdrop { animation: none; } }
`;

let isStyled = false;

const addStyles = () => {
  if (isStyled) return;
  isStyled = true;
  const element = document.createElement('style');
  element.textContent = styleSheet;
  document.head.append(element);
};

const make = <Name extends keyof HTMLElementTagNameMap>(name: Name, text = '', className = '') => {
  const element = document.createElement(name);
  // As `textContent`, any markup in a title or message shows as plain text.
  element.textContent = text;
  element.className = className;
  return element;
};

export const showAlert = (title: string, message = '', buttons: AlertButton[] = []) => {
  addStyles();
  const choices: AlertButton[] = buttons.length ? buttons : [{ text: 'OK' }];
  // A lone button also serves as cancel, so Escape closes a plain "OK" alert. With two or more
  // buttons and none styled `cancel`, this is undefined and Escape does nothing.
  const cancel =
    choices.find(({ style }) => style === 'cancel') ?? (choices.length === 1 ? choices[0] : undefined);

  const dialog = make('dialog', '', 'app-alert');
  dialog.setAttribute('role', 'alertdialog');
  dialog.setAttribute('aria-label', title);
  dialog.append(make('h2', title));
  if (message) dialog.append(make('p', message));

  const close = async (choice: AlertButton | undefined) => {
    // `close` restores the previous focus; removing the element alone would not.
    dialog.close();
    dialog.remove();
    noteScreenChange();
    // `onPress` may open a screen, so the step back in the history has to finish first.
    await releaseBackPress();
    choice?.onPress?.();
  };
  const dismiss = () => {
    if (cancel) close(cancel);
  };
  const releaseBackPress = takeBackPress(dismiss);

  // With "Cancel" and "Delete" and neither preferred, "Cancel" is the bold one; a single button
  // stays plain unless it is preferred.
  const strong = choices.find(({ isPreferred }) => isPreferred) ?? (choices.length > 1 ? cancel : undefined);
  // Two buttons sit side by side at half the width each; three or more are stacked at full width.
  const row = make('div', '', choices.length > 2 ? 'stacked' : '');
  for (const choice of choices) {
    const button = make('button', choice.text, `${choice.style ?? ''} ${choice === strong ? 'strong' : ''}`);
    button.type = 'button';
    button.addEventListener('click', () => close(choice));
    row.append(button);
  }
  dialog.append(row);

  dialog.addEventListener('cancel', event => {
    // Otherwise Escape would close the dialog without going through `close`, and no choice would
    // be made.
    event.preventDefault();
    dismiss();
  });
  // Browsers can force a dialog closed, but the caller is waiting for a choice, so reopen it.
  dialog.addEventListener('close', () => {
    // This event arrives after `close` has also removed the element, so a dialog still in the page
    // wasn't closed by a choice.
    if (dialog.isConnected) dialog.showModal();
  });
  // Keep these events from reaching the app's global listeners.
  for (const name of ['keydown', 'pointerdown', 'click'] as const) {
    // Capture listeners on the window still run first, which is why the Escape listener in
    // `takeBackPress` skips targets inside a dialog.
    dialog.addEventListener(name, event => event.stopPropagation());
  }
  // `showModal` throws on an element that isn't in the document.
  document.body.append(dialog);
  dialog.showModal();
  noteScreenChange();
};
