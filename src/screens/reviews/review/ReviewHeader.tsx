/*
 * Puts the X above a page's header block. The block is left out when there is no page or the page
 * has no header, so the loading and error views can use this as well.
 */
import { View } from 'react-native';
import { gql } from '@/lib/graphQl/gql';
import type { ReviewHeaderFieldsFragment } from '@common/generated/graphql';
import { Block } from '../blocks/Block';
import { Close } from './Close';

interface Props {
  data?: ReviewHeaderFieldsFragment;
  /** For a light page. */
  dark: boolean;
  onPressClose: () => void;
}

export function ReviewHeader({ data, dark, onPressClose }: Props) {
  return (
    <View className="px-xl py-default">
      <View className="flex-row justify-end">
        <Close color={dark ? 'content.primary' : 'content.white'} onPress={onPressClose} />
      </View>
      {data?.header && <Block data={data.header} index={0} />}
    </View>
  );
}
ReviewHeader.fragments = {
  ReviewHeaderFields: gql(`
    fragment ReviewHeaderFields on ReviewPage {
      header {
        ...BlockFields
      }
    }
  `),
};
