/** Moves a switch to a position. A switch that is still moving is turned afterwards, if necessary. */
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
