import type { PageDelivery } from './pageViewProps';

const literal = (text: string) => JSON.stringify(text);

/**
 * The script that dispatches an event in a web view. It checks the origin itself, because the page may have navigated
 * by the time it runs, and parses the data, because a "__proto__" key means something else in an object literal.
 */
export const deliveryScript = ({
  origin,
  domEvent: { type, data },
}: Required<Omit<PageDelivery, 'windowMessage'>>) =>
  `if (location.origin === ${literal(origin)}) document.dispatchEvent(new MessageEvent(${literal(type)}, { data: JSON.parse(${literal(JSON.stringify(data))}) })); true;`;
