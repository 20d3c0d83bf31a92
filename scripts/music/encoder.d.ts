// What we use of the encoder, so that types can be checked in a working copy that has not installed it yet.
declare module "wasm-media-encoders" {
  interface Mp3Encoder {
    configure(options: { sampleRate: number; channels: 1 | 2; vbrQuality: number }): void;
    encode(channels: Float32Array[]): Uint8Array;
    finalize(): Uint8Array;
  }
  export function createMp3Encoder(): Promise<Mp3Encoder>;
}
