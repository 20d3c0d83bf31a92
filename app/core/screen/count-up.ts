/** Counts up to a number inside an element, fast at first. With reduced motion, the number is shown at once. */
export function countUpAnimation(
  el: Element | null,
  from: number,
  to: number,
  durationMs = 700,
  format: (value: number) => string = (value) => String(Math.round(value)),
): void {
  if (!el) return;
  if (matchMedia("(prefers-reduced-motion: reduce)").matches) {
    el.textContent = format(to);
    return;
  }
  const start = performance.now();
  const step = () => {
    const progress = Math.min(1, (performance.now() - start) / durationMs);
    el.textContent = format(progress < 1 ? from + (to - from) * (1 - (1 - progress) ** 3) : to);
    if (progress < 1) requestAnimationFrame(step);
  };
  requestAnimationFrame(step);
}
