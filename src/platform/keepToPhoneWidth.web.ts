/** As wide as `public/index.html` makes the app's column. */
const widest = 430;

/** In a wide window the app stands in a centred column, and measures itself by that. */
export const keepToPhoneWidth = () => {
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
