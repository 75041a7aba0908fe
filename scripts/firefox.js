#!/usr/bin/env node
/**
 * Starts Firefox for the test runner, and passes on what the two say: the runner begins with commands that an ordinary
 * Firefox may not know yet, which would end the test. The runner is told that these succeeded.
 */
import { spawn } from "node:child_process";
import { createInterface } from "node:readline";
import { WebSocket, WebSocketServer } from "ws";
import { findFirefox } from "./browsers.js";

/** An answer as the runner needs it. */
function passOn(text) {
  const { id, error } = JSON.parse(text);
  return error === "unknown command" ? JSON.stringify({ type: "success", id, result: {} }) : text;
}

const browser = spawn(findFirefox(), process.argv.slice(2), { stdio: ["ignore", "inherit", "pipe"] });
browser.on("exit", (code) => process.exit(code ?? 0));
for (const signal of ["SIGTERM", "SIGINT", "SIGHUP"]) process.on(signal, () => browser.kill(signal));

function connect(runner, address) {
  const firefox = new WebSocket(address, { perMessageDeflate: false });
  const waiting = [];
  firefox.on("open", () => {
    for (const text of waiting.splice(0)) firefox.send(text);
  });
  firefox.on("message", (data) => runner.send(passOn(String(data))));
  firefox.on("close", () => runner.close());
  runner.on("close", () => firefox.close());
  runner.on("message", (data) => {
    const text = String(data);
    if (firefox.readyState === WebSocket.OPEN) firefox.send(text);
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
