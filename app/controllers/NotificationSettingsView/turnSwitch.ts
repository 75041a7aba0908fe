/** Brings a switch into a position. One that is still moving turns round when it has arrived. */
export function turnSwitch(element: Element, isOn: boolean): void {
  element.setAttribute("aria-checked", String(isOn));
  settle(element);
}

function settle(element: Element): void {
  const { tweens } = ZELTO;
  const isWanted = element.getAttribute("aria-checked") === "true";
  if (tweens.toggleState && !tweens.toggleState.completed) tweens.toggleState.then(() => settle(element));
  else if (element.classList.contains("on") !== isWanted) tweens.toggleSwitch(element);
}
