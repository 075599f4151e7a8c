namespace Vantrel.Server;

/// <summary>What somebody has written in the forum, and who likes it.</summary>
abstract class ForumText : PublicText
{
    public List<int> LikedBy = [];
}

/// <summary>A post with a title, which others answer.</summary>
sealed class ForumThread : ForumText
{
    /// <summary>The number of a <see cref="ForumTopics">topic</see>.</summary>
    public int Topic;
    public string Title = "";

    /// <summary>Managers who hear of its answers.</summary>
    public List<int> Followers = [];

    /// <summary>It explains how something works.</summary>
    public bool IsHelp;
    public bool IsPinned;

    /// <summary>What it tells of, where a computer manager tells something: nothing is told twice. Empty for what people write.</summary>
    public string Source = "";

    /// <summary>That in which it was written.</summary>
    public int Season;
}

sealed class ForumAnswer : ForumText
{
    public int ThreadId;

    /// <summary>Managers to whom it speaks.</summary>
    public List<int> TaggedIds = [];

    /// <summary>It stands above the others.</summary>
    public bool IsPinned;
}

/// <summary>What posts are about.</summary>
static class ForumTopics
{
    public const int Help = 1, Leagues = 2, Market = 3, Records = 4, Alliances = 5, Anything = 6;

    static readonly string[] names = ["Help", "Leagues", "Market", "Records", "Alliances", "Anything else"];

    public static bool Exists(int topic) => topic >= 1 && topic <= names.Length;

    public static ForumCategory Write(int topic) => new() { Id = topic, Name = names[topic - 1] };

    public static List<ForumCategory> All => [.. names.Select((_, i) => Write(i + 1))];
}

sealed partial class World
{
    public Table<ForumThread> ForumThreads => field ??= Table<ForumThread>();
    public Index<int, ForumThread> ForumThreadsBy => field ??= ForumThreads.By(thread => thread.ManagerId);
    public Index<string, ForumThread> ForumThreadsFrom => field ??= ForumThreads.By(thread => thread.Source);
    public Table<ForumAnswer> ForumAnswers => field ??= Table<ForumAnswer>();
    public Index<int, ForumAnswer> ForumAnswersIn => field ??= ForumAnswers.By(answer => answer.ThreadId);
    public Index<int, ForumAnswer> ForumAnswersBy => field ??= ForumAnswers.By(answer => answer.ManagerId);
}
