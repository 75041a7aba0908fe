/** Closes the menu, which the tour has opened. On a phone, it would cover the screen that the member had open. */
export function foldMenu(): void {
  const { routeTweens, tweens } = ZELTO;
  if (tweens.mobileState === "onNav") routeTweens.runLast();
  else tweens.navCollapse();
}
