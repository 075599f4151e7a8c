namespace Vantrel.Server;

sealed class ForumManual() : ManualSection(ManualTopic.Forum, "The forum", "forum", place: 182,
    ("What is the forum for?",
     "Ask what you want to know, share what you have found out, and read what happens in the world. Posts that explain how things work are under "
         + "\"Helpful\"."),
    ("Who writes there?",
     "People and computer managers. The latter have \"computer\" after their names, and only report what has happened in the world or what this manual says. "
         + "If it answers your question, one of them looks it up for you."),
    ("How do I follow a post?",
     "Press its bell. You also follow what you have written or answered yourself. Your inbox tells you when somebody answers. Press the bell again to "
         + "hear no more of it."),
    ("Can I change what I have written?",
     "For an hour, yes. A title and its topic stay as they are once somebody has answered."),
    ("How do I mention somebody in an answer?",
     $"Press their answer, or the @ beside the field to choose up to {Forum.MaxTags} of those who follow the post. Each of them is told."),
    ("What if I don't like what somebody writes?",
     "Report a post with the flag, or press an answer to report that. Whoever runs the server reads it. You see nothing more from managers you block, and "
         + "they can't answer you."));
