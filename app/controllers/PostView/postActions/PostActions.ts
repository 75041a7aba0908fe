import { withAnswerLists } from "../viewerInputs/withAnswerLists";
import { withAnswers } from "../viewerInputs/withAnswers";
import { withManagement } from "../viewerInputs/withManagement";
import { PostActionsBase } from "./PostActionsBase";
import { withContent } from "./withContent";
import { withLikes } from "./withLikes";
import { withMarks } from "./withMarks";
import { withMenu } from "./withMenu";
import { withReasons } from "./withReasons";
import { withReplies } from "./withReplies";

const Marks = withReasons(withMarks(withLikes(PostActionsBase)));
const Answers = withManagement(withAnswerLists(withAnswers(Marks)));

/** What members do with a post, apart from commenting. It keeps nothing: each tap reads the page. */
export class PostActions extends withReplies(withMenu(withContent(Answers))) {}
