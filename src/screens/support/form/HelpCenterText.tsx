/*
 * Points the member to the Help Center before they write, with a linked name and the address
 * written out.
 */
import type { StyleProp, TextStyle } from 'react-native';
import { ExternalLinkText } from '@/components/kit/text/ExternalLinkText';
import { Text } from '@/components/kit/text/Text';
import { resolveUrl } from '@/lib/rest/http';
import { getSession } from '@/lib/rest/session';
import { HELP_CENTER_URL } from '@common/constants/urls';

export function HelpCenterText({ style }: { style?: StyleProp<TextStyle> }) {
  // The written address is resolved against the session's API address. The explicit {' '} keeps a
  // space before each link, which JSX would otherwise drop at the line break.
  return (
    <Text size="small" color="content.secondary" style={style}>
      If you haven't already, please look at our{' '}
      <ExternalLinkText size="small" link={HELP_CENTER_URL}>
        Help Center
      </ExternalLinkText>
      , as we've worked to find answers to commonly asked questions. The Help Center is at:{' '}
      <ExternalLinkText size="small" link={HELP_CENTER_URL}>
        {resolveUrl(getSession().apiUrl, HELP_CENTER_URL)}
      </ExternalLinkText>
    </Text>
  );
}
