// The logo: a winking fox. One eye is a tally mark, the other a "less than" sign. mark() returns an SVG text on a 48 x 48 grid,
// which is recognisable down to 24 px.
const HEAD =
  "M6.2 5.4C6 2.8 8.8 1.6 10.7 3.2L19.6 11Q24 9.9 28.4 11L37.3 3.2C39.2 1.6 42 2.8 41.8 5.4L40.9 18.5Q44.5 23.5 46 27.8C46.5 29.2 45.5 30.4 44.1 30.6Q39 31.4 36.5 35.5Q32 42.5 26 45.6Q24 46.6 22 45.6Q16 42.5 11.5 35.5Q9 31.4 3.9 30.6C2.5 30.4 1.5 29.2 2 27.8Q3.5 23.5 7.1 18.5Z";

export const mark = (size = 48): string =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 48 48" width="${size}" height="${size}"><clipPath id="tfx-mark"><path d="${HEAD}"/></clipPath><g clip-path="url(#tfx-mark)"><path d="M0 0H24V48H0Z" fill="#ff8b3d"/><path d="M24 0H48V48H24Z" fill="#f67827"/><path d="M0 24.8C11 22.6 18 26.5 20.4 32.6C21.2 34.7 22.4 35.7 24 35.7V48H0Z" fill="#ffe0ba"/><path d="M48 24.8C37 22.6 30 26.5 27.6 32.6C26.8 34.7 25.6 35.7 24 35.7V48H48Z" fill="#ffcf9c"/></g><g fill="none" stroke="#1b1426" stroke-linecap="round" stroke-linejoin="round"><path d="M15.2 19.6V23.3" stroke-width="3.5"/><path d="M35.8 18.7L30.2 21.7L35.8 24.5" stroke-width="2.9"/></g><path d="M20.5 40.6C20.5 38.9 22.2 38.4 24 38.4S27.5 38.9 27.5 40.6C27.5 42.5 25.6 44.2 24 44.2S20.5 42.5 20.5 40.6Z" fill="#1b1426"/></svg>`;
