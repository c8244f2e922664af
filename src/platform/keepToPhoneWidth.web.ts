const widest = 430;

/**
 * Everything that the page draws, sheets and dialogs too, stays in the column: it contains what is fixed. What reaches
 * beyond its edges, such as the room for touches around a button, must not make the page wider.
 */
const columnStyle = `
  body { background: light-dark(#ecebf0, #08080b); color-scheme: light dark; }
  body > div { overflow: clip; }
  @media (min-width: ${widest + 1}px) {
    body > div {
      position: absolute !important; inset: 0; width: ${widest}px; margin: 0 auto;
      transform: translateZ(0);
    }
    body > div:empty { display: none; }
  }
`;

/** In a wide window the app stands in a centred column of a phone's width, and measures itself by that column. */
export const keepToPhoneWidth = () => {
  const style = document.createElement('style');
  style.textContent = columnStyle;
  document.head.append(style);

  const viewport = window.visualViewport;
  if (!viewport) return;
  Object.defineProperty(window, 'visualViewport', {
    configurable: true,
    value: new Proxy(viewport, {
      get: (target, name) => {
        const value = Reflect.get(target, name, target);
        if (name === 'width') return Math.min(target.width, widest / target.scale);
        return typeof value === 'function' ? value.bind(target) : value;
      },
    }),
  });
};
