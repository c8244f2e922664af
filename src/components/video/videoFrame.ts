type Box = { x: number; y: number; width: number; height: number };

/** The frame of a video fitted to the window. */
export const fullScreenBox = (aspectRatio: number, window: { width: number; height: number }): Box => {
  const shape = aspectRatio > 0 ? aspectRatio : 1;
  const width = Math.min(window.width, window.height * shape);
  const height = width / shape;
  return { x: (window.width - width) / 2, y: (window.height - height) / 2, width, height };
};

/** The translation and scale, about its centre, that make one box cover another. */
export const coverBox = (from: Box, to: Box) => ({
  translateX: to.x + to.width / 2 - (from.x + from.width / 2),
  translateY: to.y + to.height / 2 - (from.y + from.height / 2),
  scale: Math.min(to.width / from.width, to.height / from.height),
});
