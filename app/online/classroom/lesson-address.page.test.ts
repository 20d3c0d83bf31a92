import { expect, test } from "vitest";
import { addressBefore, knownFirst, rememberAddress } from "./lesson-address.ts";

test("a teacher hears of an address that her class does not know, and of no other", () => {
  localStorage.clear();
  const lesson = (...addresses: string[]) => {
    const [address] = knownFirst(addresses.map((host) => `http://${host}:31845`));
    const before = addressBefore(address!);
    rememberAddress(address!);
    return [address, before].map((url) => url && new URL(url).hostname);
  };
  const [class1, cable, other] = ["192.168.1.20", "10.4.0.7", "172.16.3.9"] as const;
  expect(lesson(class1)).toEqual([class1, ""]);
  // The cable is in: the number that the tablets know stays on the board.
  expect(lesson(cable, class1)).toEqual([class1, ""]);
  expect(lesson("192.168.1.34")).toEqual(["192.168.1.34", class1]);
  // She has given it back, as she was told to.
  expect(lesson(class1)).toEqual([class1, ""]);
  expect(lesson("192.168.1.34", class1)).toEqual([class1, ""]);
  // A second school, and back.
  expect(lesson(other)).toEqual([other, class1]);
  expect([lesson(class1), lesson(other)]).toEqual([
    [class1, ""],
    [other, ""],
  ]);
  expect(lesson("calcul.ecole.example", other)).toEqual([other, ""]);
  expect(lesson("[fd12::5]")).toEqual(["[fd12::5]", other]);
});
