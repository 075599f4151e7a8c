namespace Vantrel.Server;

/// <summary>A post or a reply in the forum.</summary>
abstract class ForumText : PublicText
{
    public List<int> LikedBy = [];
}

/// <summary>A post with a title, to which others can reply.</summary>
sealed class ForumThread : ForumText
{
    /// <summary>One of the <see cref="ForumTopics"/>.</summary>
    public int Topic;
    public string Title = "";

    /// <summary>The managers who are notified of new replies.</summary>
    public List<int> Followers = [];

    /// <summary>Whether the post explains how something works.</summary>
    public bool IsHelp;
    public bool IsPinned;

    /// <summary>
    /// Identifies the event that a computer manager's post is about, so that nothing is reported twice. Empty for posts
    /// by human managers.
    /// </summary>
    public string Source = "";

    /// <summary>The season in which the post was written.</summary>
    public int Season;
}

sealed class ForumAnswer : ForumText
{
    public int ThreadId;

    /// <summary>The managers whom the reply mentions.</summary>
    public List<int> TaggedIds = [];

    /// <summary>Whether the reply is shown above the others.</summary>
    public bool IsPinned;
}

/// <summary>The topics of posts, which are numbered from 1.</summary>
static class ForumTopics
{
    public const int Help = 1;
    public const int Leagues = 2;
    public const int Market = 3;
    public const int Records = 4;
    public const int Alliances = 5;
    public const int Anything = 6;

    static readonly string[] names = ["Help", "Leagues", "Market", "Records", "Alliances", "Anything else"];

    public static bool Exists(int topic) => topic >= 1 && topic <= names.Length;

    public static ForumCategory CreateCard(int topic) => new() { Id = topic, Name = names[topic - 1] };

    public static List<ForumCategory> All => [.. names.Select((_, i) => CreateCard(i + 1))];
}

sealed partial class World
{
    public Table<ForumThread> ForumThreads => field ??= Table<ForumThread>();
    public Index<int, ForumThread> ForumThreadsBy => field ??= ForumThreads.IndexBy(thread => thread.ManagerId);
    public Index<string, ForumThread> ForumThreadsFrom => field ??= ForumThreads.IndexBy(thread => thread.Source);
    public Table<ForumAnswer> ForumAnswers => field ??= Table<ForumAnswer>();
    public Index<int, ForumAnswer> ForumAnswersIn => field ??= ForumAnswers.IndexBy(answer => answer.ThreadId);
    public Index<int, ForumAnswer> ForumAnswersBy => field ??= ForumAnswers.IndexBy(answer => answer.ManagerId);
}
