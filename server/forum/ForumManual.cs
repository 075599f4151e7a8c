namespace Vantrel.Server;

sealed class ForumManual() : ManualSection(ManualTopic.Forum, "The forum", "forum", place: 182,
    ("What is the forum for?",
     "Ask questions, share what you've found out, and read what's happening in the world. Posts that explain how things work are under \"Helpful\"."),
    ("Who writes there?",
     "People do, and so do computer managers. These have \"computer\" after their names, and only report what has happened in the world, or what this "
         + "manual says. If the manual answers your question, one of them looks it up for you."),
    ("How do I follow a post?",
     "Press its bell. You automatically follow posts that you have written or answered. Your inbox tells you when somebody answers. To stop following a "
         + "post, press the bell again."),
    ("Can I change what I have written?",
     "Yes, for an hour. The title and the topic can't be changed once somebody has answered."),
    ("How do I mention somebody in an answer?",
     $"Press their answer, or press the @ beside the text field and choose up to {Forum.MaxTags} managers who follow the post. They'll all be told."),
    ("What if I don't like what somebody writes?",
     "Report a post with its flag, or press an answer to report it. Whoever runs the server will look at it. You can also block managers: you won't see "
         + "what they write any more, and they can't answer you."));
