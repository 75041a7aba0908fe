#!/usr/bin/env node
/**
 * Starts Firefox for the test runner, and stands between the two: the runner's first command is one that an ordinary
 * Firefox does not know yet, and would end the test. All others go through as they are.
 */
import { spawn } from "node:child_process";
import { createInterface } from "node:readline";
import { WebSocket, WebSocketServer } from "ws";
import { findFirefox } from "./browsers.js";

const unknown = ["emulation.setMediaFeaturesOverride"];

const browser = spawn(findFirefox(), process.argv.slice(2), { stdio: ["ignore", "inherit", "pipe"] });
browser.on("exit", (code) => process.exit(code ?? 0));
for (const signal of ["SIGTERM", "SIGINT", "SIGHUP"]) process.on(signal, () => browser.kill(signal));

function connect(runner, address) {
  const firefox = new WebSocket(address, { perMessageDeflate: false });
  const waiting = [];
  firefox.on("open", () => {
    for (const text of waiting.splice(0)) firefox.send(text);
  });
  firefox.on("message", (data) => runner.send(String(data)));
  firefox.on("close", () => runner.close());
  runner.on("close", () => firefox.close());
  runner.on("message", (data) => {
    const text = String(data);
    const { id, method } = JSON.parse(text);
    if (unknown.includes(method)) runner.send(JSON.stringify({ type: "success", id, result: {} }));
    else if (firefox.readyState === WebSocket.OPEN) firefox.send(text);
    else waiting.push(text);
  });
}

createInterface({ input: browser.stderr }).on("line", (line) => {
  const address = /WebDriver BiDi listening on (ws:\S+)/.exec(line)?.[1];
  if (!address) {
    console.error(line);
    return;
  }
  const server = new WebSocketServer({ host: "127.0.0.1", port: 0 }, () =>
    console.error(`WebDriver BiDi listening on ws://127.0.0.1:${server.address().port}`),
  );
  server.on("connection", (runner, { url }) => connect(runner, address + url));
});
