import { webAddresses } from "app/_helpers/y/richText/webAddresses";
import { attributesToProps } from "html-react-parser";
import { createElement, Fragment, memo, type ReactNode } from "react";
import { allowedContent } from "./allowedContent";
import { Embed } from "./Embed";
import { Link } from "./Link";

/** A text with its addresses as links: the first one of each word. */
function withLinks(text: string, found: string[]): ReactNode[] {
  const parts: ReactNode[] = [];
  let plain = "";
  for (const word of text.split(/(?<= )/)) {
    const [address] = webAddresses(word, `"'@(`);
    if (!address) {
      plain += word;
      continue;
    }
    const url = `http${address.secure ? "s" : ""}://${address.address}`;
    found.push(url);
    parts.push(plain + word.slice(0, address.start));
    parts.push(<Link key={parts.length} url={url} text={word.slice(address.start, address.end)} />);
    plain = word.slice(address.end);
  }
  return [...parts, plain];
}

interface Found {
  /** The addresses in a message, in order. */
  links: string[];
  /** The text is part of a block of code, where addresses do not become links. */
  inCode?: boolean;
}

function elementOf(node: ChildNode, key: number, found: Found): ReactNode {
  if (!(node instanceof Element)) {
    const text = node.textContent ?? "";
    return found.inCode ? text : <Fragment key={key}>{withLinks(text, found.links)}</Fragment>;
  }
  const { localName } = node;
  const props = attributesToProps(Object.fromEntries([...node.attributes].map(({ name, value }) => [name, value])));
  // A picture without an address had one that is not allowed.
  if (localName === "img" && !props.src) return null;
  if (localName === "img") return <img key={key} alt="" {...props} />;
  // The links of mentions have no address, and lead nowhere.
  if (localName === "a" && props.href && !found.inCode) {
    found.links.push(String(props.href));
    return <Link key={key} url={String(props.href)} text={node.textContent ?? ""} />;
  }
  const inside = localName === "pre" ? { ...found, inCode: true } : found;
  return createElement(localName, { ...props, key }, ...elementsOf(node.childNodes, inside));
}

const elementsOf = (nodes: Iterable<ChildNode>, found: Found): ReactNode[] =>
  Array.from(nodes, (node, index) => elementOf(node, index, found));

/** The text of a message with its links, and players for the videos that these lead to. */
export const MessageHTMLContent = memo(function MessageHTMLContent({ textContent }: { textContent: string }) {
  const links: string[] = [];
  const content = elementsOf(allowedContent(textContent), { links });
  return (
    <>
      <div className="message-content">{content}</div>
      {[...new Set(links)].map((url) => (
        <Embed key={url} url={url} />
      ))}
    </>
  );
});
