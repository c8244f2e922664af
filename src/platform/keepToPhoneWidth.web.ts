import { scrollFromBeside } from './wheelBesideColumn';

/** Must match the column width in `public/index.html`. */
const widest = 430;

/** In a wide window the app is a centred column, so report that as the window's width, and take the wheel beside it. */
export const keepToPhoneWidth = () => {
  window.addEventListener('wheel', scrollFromBeside, { passive: true });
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
