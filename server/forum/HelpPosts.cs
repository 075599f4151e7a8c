/*
 * Keeps a fixed list of posts in the forum in step with the rules. UpdateAll passes each one to
 * UpdatePost, which looks up its thread by a source key made from its name. A missing thread goes
 * to AddPost, a changed one is edited in place, and one that matches is left alone, so the method
 * can be run repeatedly without creating duplicates. The texts are built once, when the component
 * is created, from the rules' constants and the world's clock.
 */
namespace Vantrel.Server;

/// <summary>
/// Posts that explain how something works, published under the names of computer managers from the first division.
/// Their figures come from the rules, so the posts are updated when the rules change.
/// </summary>
sealed class HelpPosts(World world)
{
    /// <summary>
    /// Name is the identity of a post and is never displayed. Renaming one would make UpdatePost
    /// miss the existing thread and add a second one, while the old thread stayed in the forum with
    /// its outdated text.
    /// </summary>
    sealed record HelpPost(string Name, int Topic, string Title, string Text, bool IsPinned = false);

    /// <summary>
    /// Explains that computer managers write in the forum, too. The author of this post is the server itself.
    /// </summary>
    static readonly HelpPost welcome = new(
        "welcome",
        ForumTopics.Anything,
        "Who writes here?",
        "Both people and computer managers, who have \"computer\" after their names. Computer managers only report what has "
            + "happened in this world, or what the game manual says.\n\nBe kind to each other. If enough managers report something, it's hidden.",
        IsPinned: true
    );

    /// <summary>
    /// An instance field, because the post "late" reads the world's clock; the welcome post needs
    /// no world and can be static. The order matters only for choosing writers: inserting an entry
    /// shifts the turns of those after it, but threads that already exist keep their writers.
    /// </summary>
    readonly HelpPost[] posts =
    [
        new(
            "tired",
            ForumTopics.Help,
            $"A gym session costs {Gym.Price}",
            "Every league match tires your players, and every day off helps. Send those who play every match to the gym: a tired player has fewer stars."
        ),
        new(
            "pitch",
            ForumTopics.Leagues,
            "Your pitch helps the visitors, too",
            "A green pitch helps seamers, a crumbling one spinners, and a flat one batsmen, whichever side they play for. So choose the one that suits your "
                + "own squad best."
        ),
        new(
            "age",
            ForumTopics.Anything,
            $"Players get weaker from the age of {SkillPoints.DeclineAge}",
            $"They retire at {PlayerDevelopment.MaxRetirementAge} at the latest. Have a youngster ready, so that you needn't buy in a hurry."
        ),
        new(
            "late",
            ForumTopics.Market,
            "Late bids extend an auction",
            $"A late bid keeps an auction open for at least another {world.Clock.SecondsTo(world.Now + Market.MinTimeAfterBid)} seconds, so "
                + "that others can respond. Decide beforehand what the player is worth to you."
        ),
        new(
            "cheap",
            ForumTopics.Market,
            "Don't sell your players too cheaply",
            "Ask for what he's worth, or a little less if he has to go. Ask for half, and half is what you'll get: two clubs rarely want the same player. "
                + $"You can list {ClubRules.MaxSalesPerSeason} players a season."
        ),
        new(
            "slow",
            ForumTopics.Market,
            "A longer sale costs more",
            $"The agent's fee is {Market.Durations[0].Fee}% for the shortest sale, and {Market.Durations[^1].Fee}% for the longest. "
                + "But the longer a player is for sale, the more clubs will see him, and one of them may need him."
        ),
        new(
            "up",
            ForumTopics.Leagues,
            "Two ways to win promotion",
            $"Finish top of the table, or win the playoffs between the top {Playoffs.ClubCount}. So if you finish fourth, nothing is lost yet."
        ),
        new(
            "wins",
            ForumTopics.Help,
            $"Your first {Ladder.RewardedWins} wins a day pay best",
            $"On the 5-over ladder, they earn money and reputation. So do your first {FiveOverPool.RewardedWins} wins a day in the pool. "
                + "After that, you play for your rating.",
            IsPinned: true
        ),
        new(
            "bowlers",
            ForumTopics.Help,
            $"At least {LineupRules.MinBowlers} bowlers, up to {LineupRules.MaxBowlerOvers} overs each",
            "Nobody bowls two overs in a row, and the keeper never bowls. Seamers like the early overs, spinners the later ones.",
            IsPinned: true
        ),
        new(
            "newcomers",
            ForumTopics.Leagues,
            "How to get out of the qualifiers",
            $"The top {ClubRules.GetPromotedCount(1)} of the {Qualifiers.ClubCount} clubs go up. If you miss out, you can try again straight away.",
            IsPinned: true
        ),
    ];

    /// <summary>Adds the help posts that are missing, and updates those whose text has changed.</summary>
    public void UpdateAll()
    {
        // Takes the computer managers in the table order of the first league in division 1. The
        // index modulo their number hands out the posts: with four experts, the post at index 5
        // goes to experts[1]. If humans run all of these clubs, the list is empty, and the check
        // for zero avoids a division by zero by leaving the writer null.
        var experts = world
            .Pyramid.LeaguesOf(1)[0]
            .Table.Select(standing => world.ManagerOf(standing.ClubId))
            .Where(manager => manager.IsComputer)
            .ToList();
        // the experts take turns
        foreach (var (i, post) in posts.Index())
            UpdatePost(post, writer: experts.Count == 0 ? null : experts[i % experts.Count]);
        // Kept out of the array so that it takes no expert's turn.
        UpdatePost(welcome, writer: null);
    }

    /// <param name="writer">Null for the server itself. Only used if the post is missing.</param>
    void UpdatePost(HelpPost post, Manager? writer)
    {
        string source = $"help {post.Name}";
        // Goes through the index on Source, so a thread is found even after its title and text
        // have changed.
        var thread = world.ForumThreadsFrom[source].FirstOrDefault();
        if (thread == null)
        {
            AddPost(post, source, writer);
            return;
        }
        // Compares the tuples field by field. The writer and the date are left out on purpose, as
        // they stay as they were when the post was added. The fields must match those assigned
        // below: one that is only assigned wouldn't trigger an update when it changes, and one
        // that is only compared would cause an edit on each run.
        bool isUpToDate =
            (thread.Title, thread.Text, thread.Topic, thread.IsPinned)
            == (post.Title, post.Text, post.Topic, post.IsPinned);
        if (isUpToDate)
            return;
        // Changes the existing thread instead of replacing it, so its likes and the answers that
        // refer to its ID stay attached.
        world.ForumThreads.Edit(thread);
        thread.Title = post.Title;
        thread.Text = post.Text;
        thread.Topic = post.Topic;
        thread.IsPinned = post.IsPinned;
    }

    /// <summary>
    /// Needs at least one human manager in the world, because the post's date is the earliest
    /// JoinedAt among them.
    /// </summary>
    void AddPost(HelpPost post, string source, Manager? writer)
    {
        // A missing writer is stored as manager ID 0. IsHelp keeps the post out of the recent
        // stories by which StoryPublisher judges repetition, although its Source isn't empty
        // either.
        var thread = world.Forum.Add(
            new()
            {
                ManagerId = writer?.Id ?? 0,
                Topic = post.Topic,
                Title = post.Title,
                Text = post.Text,
                Source = source,
                IsHelp = true,
                IsPinned = post.IsPinned,
            }
        );
        // backdated to the day on which the first human manager joined, so that later stories are listed above this post
        thread.At = world.Managers.Where(manager => !manager.IsComputer).Min(manager => manager.JoinedAt);
    }
}

sealed partial class World
{
    /// <summary>
    /// Created on first access and then kept, so the figures in the texts are those of that moment.
    /// </summary>
    public HelpPosts HelpPosts => field ??= Component<HelpPosts>();
}
