/** The navigators take the display from every screen that is not in front, or from what surrounds it. */
const hiddenScreens = `div[style*='display: none']:is([aria-hidden='true'], :has(> [aria-hidden='true']))`;

/**
 * Lists measure their rows anew when these lose their size, and lose their place with it. So hidden screens keep their
 * layout, and nothing but that.
 */
export const holdHiddenScreens = () => {
  const style = document.createElement('style');
  style.textContent = `${hiddenScreens} {
    display: flex !important; visibility: hidden; content-visibility: hidden;
  }`;
  document.head.append(style);
};
