// The types of the encoder functions that we use, so that types can be checked even if the package is not installed yet.
declare module "wasm-media-encoders" {
  interface Mp3Encoder {
    configure(options: { sampleRate: number; channels: 1 | 2; vbrQuality: number }): void;
    encode(channels: Float32Array[]): Uint8Array;
    finalize(): Uint8Array;
  }
  export function createMp3Encoder(): Promise<Mp3Encoder>;
}
