import "./serve.ts";

console.log(`Open http://localhost:${Number(process.env.PORT) || 31845} in a browser to play.`);
