/**
 * For questions that run side by side: an answer that a later one has overtaken would bring back what was before. Call
 * the result for each question, and with its answer what that returns: it tells whether the answer still counts. An
 * answer of several parts asks for each of them.
 */
export function laterWins() {
  let asked = 0;
  const answered: Record<string, number> = {};
  return () => {
    const turn = ++asked;
    return (part = ""): boolean => {
      const counts = turn >= (answered[part] ?? 0);
      if (counts) answered[part] = turn;
      return counts;
    };
  };
}
