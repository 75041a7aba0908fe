import { useRoom } from "app/graphql/hooks/rooms";
import { InternalLink } from "./InternalLink";

/** Shows the room's name to members who may know it. */
export function RoomLink({ id, pathName }: { id: string; pathName: string }) {
  const { data, loading } = useRoom({ roomId: id });
  return <InternalLink pathName={pathName} text={data?.name} loading={loading} />;
}
