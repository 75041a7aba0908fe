import { percent } from "./frames.js";

const length = 5000;

/** Room 4, whose newest page comes again and again under new ids until there are 5,000 messages. */
async function prolong(page) {
  let newest;
  await page.route("**/graphql", async (route) => {
    const { operationName, variables } = route.request().postDataJSON() ?? {};
    if (operationName !== "GetChatMessages") return route.continue();
    newest ??= (await (await route.fetch()).json()).data.getChatMessages;
    const number = variables.cursor?.page ?? 1;
    const age = (number - 1) * newest.messages.length;
    // The last ones try everything that a message can hold, films too: those would not come fifty times an hour.
    const messages = newest.messages.map((_, i, { [i % 40]: message }) => {
      const id = 1_000_000 - age + i;
      return { ...message, id: String(id), uuid: `bench-${id}`, timestamp: message.timestamp - age * 60 };
    });
    const hasMore = age + messages.length < length;
    const cursor = { ...newest.cursor, page: number + 1, lastId: messages[0].id, hasMore };
    await route.fulfill({ json: { data: { getChatMessages: { ...newest, messages, cursor } } } });
  });
}

/** What a long conversation costs on a slow device. */
export async function benchChat(page) {
  await prolong(page);
  const session = await page.context().newCDPSession(page);
  await session.send("Performance.enable");
  await session.send("Emulation.setCPUThrottlingRate", { rate: 4 });
  const memory = async () => {
    await session.send("HeapProfiler.collectGarbage");
    const { metrics } = await session.send("Performance.getMetrics");
    const read = (wanted) => metrics.find(({ name }) => name === wanted).value;
    return `${Math.round(read("JSHeapUsedSize") / 1e6)} MB, ${read("Nodes")} nodes`;
  };

  const wait = await page.evaluate(async () => {
    const start = performance.now();
    ZELTO.appRouter.navigate("/rooms/4/chat", { trigger: true });
    while (!document.querySelector(".chat-message")) await new Promise(requestAnimationFrame);
    return performance.now() - start;
  });
  console.log(`Chat: first messages after ${Math.round(wait)} ms (at most 1500)`);

  /** Scrolls up, and waits at the top for the next page, until so many pages were asked for. */
  const goBack = (heights) =>
    page.evaluate(async (times) => {
      const list = document.querySelector('[role="log"]');
      let left = times;
      let height = list.scrollHeight;
      return slowShare(() => {
        list.scrollTop -= 80;
        if (list.scrollHeight > height + 500) left--;
        height = list.scrollHeight;
        return left > 0 && !list.textContent.includes("~ Showing All Messages ~");
      });
    }, heights);
  const idle = await page.evaluate(() => slowShare((count) => count < 200));
  const pages = length / 50;
  await goBack(pages / 5);
  const early = await memory();
  const scrolling = await goBack(pages);
  console.log(
    `Chat: back through ${length} messages: ${percent(scrolling)} of the frames over 32 ms (at most 5 %; ${percent(idle)} at rest)`,
  );
  console.log(`Chat: ${early} after a fifth of them, ${await memory()} after all`);
}
