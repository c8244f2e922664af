/** Inactive screens, or their wrappers, get `display: none`. */
const hiddenScreens = `div[style*='display: none']:is([aria-hidden='true'], :has(> [aria-hidden='true']))`;

/**
 * Keeps inactive screens laid out but invisible: with `display: none`, lists remeasure their rows and lose
 * their scroll position. Not `content-visibility: hidden`: beside such a screen, Chromium sometimes never lays out
 * a new one, which then stays blank.
 */
export const preserveHiddenScreenLayout = () => {
  const style = document.createElement('style');
  style.textContent = `${hiddenScreens} {
    display: flex !important; visibility: hidden; contain: strict;
  }`;
  document.head.append(style);
};
