import { useEffect } from 'react';
import { parseMarkdown } from '@/components/kit/text/markdown/markdownTree';

const DELAY_MS = 400;
/** With and without a character beyond Latin: the patterns are compiled for either. */
const TEXTS = ['Hello', 'Hello’'];

/**
 * Has the parser's patterns compiled before they are needed. A browser does that when they are first used again, and the
 * member's first message would show several frames late.
 */
export function useWarmMarkdown() {
  useEffect(() => {
    const timer = setTimeout(() => [...TEXTS, ...TEXTS, ...TEXTS].forEach((text) => parseMarkdown(text)), DELAY_MS);
    return () => clearTimeout(timer);
  }, []);
}
