import "app/_css/client-main/unbuilt.css";

/** Stands at the address of a screen that the client does not have. */
export default function UnbuiltScreen() {
  return <p className="unbuiltScreen">This page is not available.</p>;
}
