import { InternalLink } from "./InternalLink";

/** The address of a post ends in its title. */
export function PostLink({ pathName }: { pathName: string }) {
  const [, ...title] = pathName.split("-");
  return <InternalLink pathName={pathName} text={title.join(" ")} />;
}
