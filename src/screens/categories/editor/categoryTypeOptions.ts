import { CATEGORY_GROUP_TYPE_TO_TITLE } from '@common/constants/categoryGroups';

/** For the pickers of a category's and a group's type. */
export const CATEGORY_GROUP_TYPE_PICKER_OPTIONS = Object.entries(CATEGORY_GROUP_TYPE_TO_TITLE).map(
  ([value, label]) => ({ value, label }),
);
