import { webAddresses } from "app/_helpers/y/richText/webAddresses";
import styled from "app/theme/styled";
import parse, { type DOMNode, domToReact, Element, type HTMLReactParserOptions, Text } from "html-react-parser";
import { Fragment, memo, type ReactNode } from "react";
import { allowedMarkup } from "./allowedMarkup";
import { Embed } from "./Embed";
import { Link } from "./Link";

const Content = styled.div({
  "p, ul, ol, blockquote": { margin: 0 },
  "ul, ol": { paddingLeft: "1.5em" },
  blockquote: { paddingLeft: "var(--space-3)", borderLeft: "3px solid var(--line)" },
  "a:not([href])": { color: "inherit" },
  img: { maxWidth: "100%", maxHeight: 300 },
  // The frame draws code as a box of its own.
  "#client & code": { minHeight: 0 },
  pre: {
    width: "fit-content",
    maxWidth: "100%",
    boxSizing: "border-box",
    margin: "var(--space-1) 0",
    padding: "var(--space-2) var(--space-4)",
    overflowX: "auto",
    border: "1px solid var(--line)",
    borderRadius: "var(--radius)",
    background: "var(--ground)",
    fontSize: 13,
    lineHeight: "20px",
  },
});

const textOf = (node: DOMNode): string => {
  if (node instanceof Text) return node.data;
  return node instanceof Element ? (node.children as DOMNode[]).map(textOf).join("") : "";
};

/** A word, with the first address in it as a link. */
function linkIn(word: string, found: string[]): ReactNode {
  const [address] = webAddresses(word, `"'@(`);
  if (!address) return word;
  const url = `http${address.secure ? "s" : ""}://${address.address}`;
  found.push(url);
  return (
    <>
      {word.slice(0, address.start)}
      <Link url={url} text={word.slice(address.start, address.end)} />
      {word.slice(address.end)}
    </>
  );
}

function elementsOf(textContent: string) {
  const found: string[] = [];
  const options: HTMLReactParserOptions = {
    replace(node) {
      // Code stays as it is.
      if (node instanceof Element && node.name === "pre") return <div>{domToReact([node as DOMNode])}</div>;
      if (node instanceof Element && node.name === "img") {
        // One whose address was not allowed.
        if (!node.attribs.src) return <Fragment />;
        node.attribs.alt ??= "";
      }
      // Those of mentions lead nowhere.
      if (node instanceof Element && node.name === "a" && node.attribs.href) {
        found.push(node.attribs.href);
        return <Link url={node.attribs.href} text={textOf(node)} />;
      }
      if (!(node instanceof Text)) return undefined;
      const words = node.data.split(" ");
      return (
        <>
          {words.map((word, index) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: a text never changes
            <Fragment key={index}>
              {index > 0 && " "}
              {linkIn(word, found)}
            </Fragment>
          ))}
        </>
      );
    },
  };
  return { content: parse(allowedMarkup(textContent), options), found };
}

/** What somebody wrote, with its links, and players for the videos that they lead to. */
export const MessageHTMLContent = memo(function MessageHTMLContent({ textContent }: { textContent: string }) {
  const { content, found } = elementsOf(textContent);
  return (
    <>
      <Content>{content}</Content>
      {[...new Set(found)].map((url) => (
        <Embed key={url} url={url} />
      ))}
    </>
  );
});
