import type { Server } from "node:http";
import { Server as SocketServer } from "socket.io";
import type { MemberRecord } from "./records.ts";
import type { Service } from "./service.ts";

export interface Sockets {
  send(to: MemberRecord | "all", event: string, payload?: unknown): void;
  disconnect(member: MemberRecord): void;
  /** Stops answering new connections and cuts the open ones, until it is up again. */
  setDown(down: boolean): void;
  onlineMembers(): MemberRecord[];
}

/** The real-time socket. The client speaks the protocol's second version. */
export function attachSockets(service: Service, server: Server): Sockets {
  const io = new SocketServer(server, {
    allowEIO3: true,
    transports: ["websocket"],
    destroyUpgrade: false,
    serveClient: false,
  });
  let isDown = false;

  io.use((socket, next) => {
    const { shared_key, session_key } = socket.handshake.query;
    const session = isDown ? undefined : service.sessions.find(String(shared_key), String(session_key));
    if (!session) return next(new Error("Not signed in"));
    socket.data.member = session.member;
    next();
  });

  const connected = () => [...io.sockets.sockets.values()];
  const of = (member: MemberRecord) => connected().filter((socket) => socket.data.member === member);

  return {
    send(to, event, payload) {
      for (const socket of to === "all" ? connected() : of(to)) socket.emit(event, payload);
    },
    disconnect(member) {
      for (const socket of of(member)) socket.disconnect(true);
    },
    setDown(down) {
      isDown = down;
      if (down) io.disconnectSockets(true);
    },
    onlineMembers: () => [...new Set(connected().map((socket) => socket.data.member as MemberRecord))],
  };
}
