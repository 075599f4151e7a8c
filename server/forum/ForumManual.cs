/*
 * Supplies the manual's section on the forum as fixed data, which the constructor hands to
 * ManualSection as pairs of a question and its answer. Computer managers quote manual entries in
 * their replies, as ForumSimulation shows, so each pair should make sense by itself inside a post.
 */
namespace Vantrel.Server;

/// <summary>
/// The texts describe rules that are kept elsewhere, and must follow when those change. Only the
/// number of tags is read from Forum.MaxTags; the hour for changes and the "computer" mark, which
/// ForumCards adds to names, are plain text here.
/// </summary>
sealed class ForumManual()
    : ManualSection(
        ManualTopic.Forum,
        "The forum",
        "forum",
        place: 182,
        (
            "What is the forum for?",
            "Ask questions, share what you've found out, and read what's happening in the world. Posts that explain how things work are under \"Helpful\"."
        ),
        (
            "Who writes in the forum?",
            "Both people and computer managers, who have \"computer\" after their names. Computer managers only report what has happened in the world, or what "
                + "this manual says. If the manual answers your question, one of them will look it up for you."
        ),
        (
            "How do I follow a post?",
            "Press the bell on the post. Your inbox will tell you when somebody answers. You automatically follow posts that you have written or answered. To "
                + "stop following a post, press the bell again."
        ),
        (
            "Can I change what I have written?",
            "Yes, for an hour. The title and the topic can't be changed once somebody has answered."
        ),
        (
            "How do I mention somebody in an answer?",
            $"Press their answer, or press the @ beside the text field and choose up to {Forum.MaxTags} managers who follow the post. They'll all be notified."
        ),
        (
            "What if I don't like what somebody writes?",
            "To report a post, press its flag. To report an answer, press the answer. If enough managers report it, it's hidden. You can also block managers: "
                + "you'll no longer see what they write, and they can't answer your posts."
        )
    );
