import { useMemo, useRef, type Ref } from 'react';
import { SectionList as NativeSectionList, type SectionListProps as NativeSectionListProps } from 'react-native';
import { mergeRefs } from '@/components/qel/compound/mergeRefs';
import { useEndInset } from '@/navigation/useBottomInset';
import { useKeptPlace } from '@/navigation/useKeptPlace';
import { useScrollToTop } from '@/navigation/useScrollToTop';
import { LIST_COLUMN } from '@/theme/pageColumn';

type AnySection = { data: readonly unknown[]; [key: string]: unknown };

export type SectionListProps<Item, Section = AnySection> = NativeSectionListProps<Item, Section> & {
  hasNextPage?: boolean;
  onRequestNextPage?: () => void;
  /** With both heights given, rows are placed without being measured. */
  itemHeight?: number;
  sectionHeaderHeight?: number;
  ref?: Ref<NativeSectionList<Item, Section>>;
};

/** The list counts a header and a footer for every section, also when it draws none. */
function layOutCells(sections: readonly { data: readonly unknown[] }[], headerHeight: number, itemHeight: number) {
  let end = 0;
  return sections
    .flatMap(({ data }) => [headerHeight, ...data.map(() => itemHeight), 0])
    .map((length, index) => {
      end += length;
      return { index, length, offset: end - length };
    });
}

/** A sectioned list that loads by the page. Its last row scrolls clear of the system's buttons. */
export function SectionList<Item, Section extends { data: readonly unknown[] } = AnySection>({
  hasNextPage,
  onRequestNextPage,
  itemHeight,
  sectionHeaderHeight,
  contentContainerStyle = LIST_COLUMN,
  ref,
  ...props
}: SectionListProps<Item, Section>) {
  const paddingBottom = useEndInset();
  const list = useRef<NativeSectionList<Item, Section>>(null);
  const listRef = useMemo(() => mergeRefs(list, ref), [ref]);
  useScrollToTop(() => list.current?.getScrollResponder());
  useKeptPlace(() => list.current);
  const { sections } = props;
  // A list header or a section footer of unknown height would shift every offset.
  const isRegular = !props.ListHeaderComponent && !props.renderSectionFooter;
  const cells = useMemo(
    () =>
      isRegular && itemHeight && sectionHeaderHeight !== undefined
        ? layOutCells(sections, sectionHeaderHeight, itemHeight)
        : undefined,
    [isRegular, sections, sectionHeaderHeight, itemHeight],
  );

  return (
    <NativeSectionList
      ref={listRef}
      keyboardShouldPersistTaps="handled"
      getItemLayout={cells && ((_, index) => cells[index] ?? { index, length: 0, offset: 0 })}
      onEndReached={hasNextPage ? () => onRequestNextPage?.() : undefined}
      {...props}
      contentContainerStyle={[contentContainerStyle, { paddingBottom }]}
    />
  );
}
