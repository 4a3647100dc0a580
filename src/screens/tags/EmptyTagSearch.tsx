import { Empty } from '@/components/kit/feedback/Empty';
import { useAddTag, type AfterSaveTag } from './useAddTag';

type Props = {
  searchValue: string;
  /** Called once the editor is open, so that the list behind it shows every tag again. */
  resetSearch?: () => void;
  afterSave?: AfterSaveTag;
};

/** Offers to make the tag that a search didn't find. */
export function EmptyTagSearch({ searchValue, resetSearch, afterSave }: Props) {
  const addTag = useAddTag(afterSave);

  return (
    <Empty
      icon="search"
      title="No tags found"
      subtitle="We couldn't find any tags matching your search, but you can add it by pressing the button below."
      buttonTitle={`Add tag ${searchValue}`}
      onPressButton={() => {
        addTag(searchValue);
        resetSearch?.();
      }}
    />
  );
}
