import "app/_css/client-main/placeholder-rows.css";

/** The shape of rows that are still to come. */
export default function PlaceholderRows({ amount = 8, height = 48 }: { amount?: number; height?: number }) {
  return (
    <div className="placeholderRows" aria-busy>
      {Array.from({ length: amount }, (_, row) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: the rows never change their order
        <div key={row} style={{ height }} />
      ))}
    </div>
  );
}
