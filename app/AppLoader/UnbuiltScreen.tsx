/** Stands where a screen is still to come. */
export default function UnbuiltScreen() {
  return <p className="unbuiltScreen">This page is still to come.</p>;
}
