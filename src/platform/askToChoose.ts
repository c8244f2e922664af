import type { AlertButton } from './alertButton';
import { showAlert } from './showAlert';

/** Asks with the system's alert, and resolves to the name of the choice that was pressed. */
export const askToChoose = <Choice extends string>({
  title,
  message,
  choices,
}: {
  title: string;
  message?: string;
  choices: Record<Choice, Omit<AlertButton, 'onPress'>>;
}) =>
  new Promise<Choice>(resolve => {
    const names = Object.keys(choices) as Choice[];
    const buttons = names.map(name => ({ ...choices[name], onPress: () => resolve(name) }));
    showAlert(title, message, buttons);
  });
