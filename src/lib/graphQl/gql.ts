export { gql } from '@common/generated/gql';
