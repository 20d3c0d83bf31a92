const SECONDS = 0.9;

/** Animates stars above the counter and lets the visitors hop. */
export function celebrateInPicture(picture: HTMLElement): void {
  if (document.hidden || matchMedia("(prefers-reduced-motion: reduce)").matches) return;
  // This element survives a redraw of the tab, so the animation is not interrupted.
  const air = picture.querySelector(".counter-air")!;
  const timing = { duration: 1000 * SECONDS, easing: "ease-out" };
  for (let i = 0; i < 9; i++) {
    const star = document.createElement("span");
    star.className = "counter-star";
    air.append(star);
    const [x, y] = [60 * (i - 4), -70 - 45 * (i % 3)];
    const flight = star.animate(
      [
        { translate: "0 0", scale: 0.4 },
        { scale: 1.2, opacity: 1, offset: 0.3 },
        { translate: `${x}% ${3 * y}%`, scale: 0.7, rotate: "90deg", opacity: 0 },
      ],
      timing,
    );
    flight.onfinish = () => star.remove();
  }
  for (const visitor of picture.querySelectorAll(".academy-standing"))
    visitor.animate([{}, { transform: "translateY(-12%)" }, {}], { ...timing, easing: "ease-in-out" });
}
