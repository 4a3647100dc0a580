/*
 * Shows a web form in a slide-over modal and follows its loading through one status. The status
 * starts as loading, with a cover over the page; then onLoad lifts the cover, or onError takes the
 * page away and opens a toast. Close goes back in the navigation whatever the status.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Close } from '@/components/kit/buttons/Close';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { SlideOverModal } from '@/components/kit/overlays/SlideOverModal';
import { QelToast } from '@/components/qel/QelToast';
import { useToast } from '@/components/qel/useToast';
import { resolveUrl } from '@/lib/rest/http';
import { getSession } from '@/lib/rest/session';
import { settings } from '@/lib/settings';
import { useNavigation } from '@/navigation/useNavigation';
import { WebPage } from '@/platform/WebPage';
import { FOUND_MONEY_ADVICE } from '@common/copy/foundMoneyAdvice';
import { GENERAL_ERROR_MESSAGE } from '@common/copy/general';

/** The form for reports about an insight, which is a page of the web. Its address is a setting, so no link can choose it. */
export function NotionFeedbackScreen({ title = FOUND_MONEY_ADVICE.INSIGHT_MENU_REPORT_A_BUG }: { title?: string }) {
  const { goBack } = useNavigation();
  const toast = useToast(QelToast);
  const [status, setStatus] = useState<'loading' | 'loaded' | 'failed'>('loading');

  function fail() {
    setStatus('failed');
    toast.open({ title: GENERAL_ERROR_MESSAGE });
  }

  // The page is mounted beneath the loading cover, because it has to be there to load and to call
  // onLoad or onError. After a failure both blocks are gone, leaving an empty body and the Close
  // in the header.
  return (
    <SlideOverModal title={title} headerRight={<Close onPress={goBack} />} containerStyle={{ flex: 1 }}>
      <View className="flex-1">
        {status !== 'failed' && (
          <WebPage
            title={title}
            url={resolveUrl(getSession().apiUrl, settings.insightFeedbackUrl)}
            onLoad={() => setStatus('loaded')}
            onError={fail}
          />
        )}
        {status === 'loading' && (
          <View className="bg-background-primary" style={StyleSheet.absoluteFill}>
            <LoadingArea />
          </View>
        )}
      </View>
    </SlideOverModal>
  );
}
