import { Children, type PropsWithChildren, type ReactNode } from 'react';

const isText = (part: ReactNode): part is string | number => typeof part === 'string' || typeof part === 'number';

/** An amount, a count or a share, which reads the same in every language. */
const isFigure = (text: string) => /\d|\$\*/.test(text) && !/\p{L}{2}/u.test(text);

const keepFigure = (text: string) => (isFigure(text) ? <span translate="no">{text}</span> : text);

/**
 * A browser's translation puts other nodes in the place of the texts, and React finds a text again only where it is all
 * that its element holds. So texts side by side become one, and one beside an element gets an element of its own.
 */
export function keepInTranslation(children: ReactNode): ReactNode {
  if (isText(children)) return keepFigure(String(children));
  if (!Array.isArray(children) || !children.some(isText)) return children;

  const parts: ReactNode[] = [];
  for (const part of Children.toArray(children)) {
    const last = parts.at(-1);
    if (isText(part) && isText(last)) parts[parts.length - 1] = `${last}${part}`;
    else parts.push(part);
  }
  const [first] = parts;
  if (parts.length === 1 && isText(first)) return keepFigure(String(first));
  return parts.map((part, index) => (isText(part) ? <span key={index}>{keepFigure(String(part))}</span> : part));
}

/** Around a drawing, whose words would vanish, as they can hold no other elements. */
export const Untranslated = ({ children }: PropsWithChildren) => (
  <div translate="no" style={{ display: 'contents' }}>
    {children}
  </div>
);
