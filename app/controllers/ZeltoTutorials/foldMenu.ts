/** After a tour, for which the menu was opened. On a phone it lies over what the member came for. */
export function foldMenu(): void {
  const { routeTweens, tweens } = ZELTO;
  if (tweens.mobileState === "onNav") routeTweens.runLast();
  else tweens.navCollapse();
}
