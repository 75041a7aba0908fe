import { View } from "./View";

type Methods = Record<string, unknown>;

/** The names of a screen's methods, without those that all screens share. */
function methodNames(prototype: object): string[] {
  if (prototype === View.prototype) return [];
  const names = Object.getOwnPropertyNames(prototype).filter(
    (name) => name !== "constructor" && typeof Object.getOwnPropertyDescriptor(prototype, name)?.value === "function",
  );
  return [...names, ...methodNames(Object.getPrototypeOf(prototype))];
}

/**
 * For a member of `ZELTO` that starts small and gets the methods of a bigger class once their code has arrived. Other
 * code keeps the object, so this same object has to get them:
 *
 *     const grow = growsInto(PostEditView);
 *     grow(this, PostEditor);
 *
 * Plug-ins may have wrapped the first methods in their own and still call them. From then on the first methods call
 * those of the bigger class.
 */
export function growsInto<Small extends View>(Start: { prototype: Small }) {
  const start = Start.prototype as unknown as Methods;
  let grown: Methods | undefined;
  for (const name of new Set(methodNames(start))) {
    const first = start[name] as (...values: unknown[]) => unknown;
    start[name] = function (this: Small, ...values: unknown[]) {
      const method = (grown?.[name] ?? first) as typeof first;
      return method.apply(this, values);
    };
  }
  return <Big extends Small | View>(member: Small, { prototype }: { prototype: Big }): void => {
    grown = prototype as unknown as Methods;
    Object.setPrototypeOf(member, prototype);
  };
}
