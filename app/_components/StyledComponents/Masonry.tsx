import styled from "app/theme/styled";
import { Children, type ReactNode, useLayoutEffect, useRef } from "react";

const Grid = styled.div({ position: "relative", margin: "0 auto" });
const Tile = styled.div({ position: "absolute", maxWidth: "100%" });

/** Puts each tile under the shortest column. Columns are as wide as the first tile. */
function arrange(room: HTMLElement, grid: HTMLElement, fitWidth: boolean): void {
  const tiles = [...grid.children] as HTMLElement[];
  const width = tiles[0]?.offsetWidth || 1;
  const columns = Math.max(1, Math.min(Math.floor(room.clientWidth / width), tiles.length));
  const heights = Array<number>(columns).fill(0);
  for (const tile of tiles) {
    const top = Math.min(...heights);
    const column = heights.indexOf(top);
    tile.style.transform = `translate(${column * width}px, ${top}px)`;
    heights[column] = top + tile.offsetHeight;
  }
  grid.style.height = `${Math.max(...heights)}px`;
  grid.style.width = fitWidth ? `${columns * width}px` : "100%";
}

interface Props {
  /** `fitWidth`: as wide as its columns, and so in the middle. */
  options?: { fitWidth?: boolean };
  children?: ReactNode;
}

/** Tiles of one width and any height, without gaps between them. */
export function Masonry({ options, children }: Props) {
  const { fitWidth = true } = options ?? {};
  const roomRef = useRef<HTMLDivElement>(null);
  const gridRef = useRef<HTMLDivElement>(null);
  useLayoutEffect(() => {
    const [room, grid] = [roomRef.current, gridRef.current];
    if (!room || !grid) return;
    // The observer reports every element once at the start, so it also makes the first arrangement.
    const sizes = new ResizeObserver(() => arrange(room, grid, fitWidth));
    for (const element of [room, ...grid.children]) sizes.observe(element);
    return () => sizes.disconnect();
  });
  return (
    <div ref={roomRef}>
      <Grid ref={gridRef}>
        {Children.map(children, (child) => (
          <Tile>{child}</Tile>
        ))}
      </Grid>
    </div>
  );
}
