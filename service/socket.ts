/*
 * Connects the service with browsers over Socket.IO. A handshake is admitted if its keys belong to
 * an open session, whose member record is then kept on the socket; later steps find a member's
 * connections by comparing that record. A socket counts as present once its client has sent
 * "register", and the others are told when it closes. The returned functions let the service emit
 * events, cut connections or go down.
 */
import type { Server } from "node:http";
import { type Socket, Server as SocketServer } from "socket.io";
import { tellPresence } from "./graphql/presence.ts";
import { presentPerson } from "./present/people.ts";
import type { MemberRecord } from "./records.ts";
import { roomsOf } from "./rights.ts";
import type { Service, Sockets } from "./service.ts";

/** The real-time socket. The client uses the second version of the protocol. */
export function attachSockets(service: Service, server: Server): Sockets {
  let isDown = false;
  const io = new SocketServer(server, {
    allowEIO3: true,
    // Decides about new handshakes only. Open connections are not affected, so going down also has
    // to cut them.
    allowRequest: (_, decide) => decide(null, !isDown),
    transports: ["websocket"],
    destroyUpgrade: false,
    serveClient: false,
  });

  io.use((socket, next) => {
    const { shared_key, session_key } = socket.handshake.query;
    // A missing key becomes the text "undefined", which is never the key of a session.
    const session = service.sessions.find(String(shared_key), String(session_key));
    if (!session) return next(new Error("Not signed in"));
    socket.data.member = session.member;
    next();
  });

  const connected = () => [...io.sockets.sockets.values()];
  // Compares members, not sockets: two tabs of one member do not announce each other.
  const isOther = (socket: Socket) => (other: Socket) => other.data.member !== socket.data.member;
  const chatRoomsOf = (member: MemberRecord) =>
    roomsOf(service.organisation, member)
      .filter((room) => room.visibility === "realtime")
      .map((room) => room.loop_id);

  /** Tells the member who is online, and the others that the member has come online. */
  function checkIn(socket: Socket): void {
    const member: MemberRecord = socket.data.member;
    socket.data.isHere = true;
    const others = connected().filter(isOther(socket));
    // Only sockets that have registered are listed, while the check-in below goes to every
    // connection of the others.
    const users = others
      .filter((other) => other.data.isHere)
      .map(({ id, data }) => ({
        ...presentPerson(data.member),
        realtime_loops: chatRoomsOf(data.member),
        current_socket_id: id,
      }));
    socket.emit("users_connected_all_rooms", { users, current_socket_id: socket.id });
    const { user_id, display_user_name, user_avatar_src } = member;
    const here = { user_id, display_user_name, user_avatar_src, room_ids: chatRoomsOf(member) };
    for (const other of others) {
      other.emit("online_checkin", { ...here, current_socket_id: socket.id, timestamp: service.clock.now() });
    }
    tellPresence(service, user_id, "checkIn");
  }

  io.on("connection", (socket) => {
    socket.on("register", () => checkIn(socket));
    socket.on("disconnect", () => {
      const { user_id } = socket.data.member;
      const left = { user_id, current_socket_id: socket.id };
      for (const other of connected().filter(isOther(socket))) other.emit("user_logged_off", left);
      // Socket.IO has already removed the closed socket from its list, so none left means that
      // this was the member's last connection. With a second tab open, the member stays checked
      // in.
      if (of(socket.data.member).length === 0) tellPresence(service, user_id, "checkOut");
    });
  });

  const of = (member: MemberRecord) => connected().filter((socket) => socket.data.member === member);
  /** Cuts connections as if they were lost. After a regular end the client would not connect again. */
  const cut = (sockets: Socket[]) => {
    for (const socket of sockets) socket.conn.close();
  };

  return {
    send(to, event, payload) {
      for (const socket of to === "all" ? connected() : of(to)) socket.emit(event as string, payload);
    },
    disconnect: (member) => cut(of(member)),
    setDown(down) {
      isDown = down;
      if (down) cut(connected());
    },
    // A member with several tabs has several sockets with the same record; the set lists them
    // once.
    onlineMembers: () => [...new Set(connected().map((socket) => socket.data.member as MemberRecord))],
  };
}
