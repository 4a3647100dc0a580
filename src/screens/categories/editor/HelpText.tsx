import { ExternalLinkText } from '@/components/kit/text/ExternalLinkText';
import { Text } from '@/components/kit/text/Text';
import { HELP_CENTER_BUDGETS_ARTICLE_URL } from '@common/constants/urls';
import { LEARN_MORE } from '@common/copy/general';

/** The note under a switch, with a link to the help on budgets. */
export function HelpText({ children }: { children: string }) {
  return (
    <Text size="small" color="content.secondary" className="mt-xs">
      {children}{' '}
      <ExternalLinkText size="small" link={HELP_CENTER_BUDGETS_ARTICLE_URL}>
        {LEARN_MORE}
      </ExternalLinkText>
    </Text>
  );
}
