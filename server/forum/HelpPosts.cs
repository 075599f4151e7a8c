namespace Vantrel.Server;

/// <summary>
/// Posts that explain how something works, published under the names of computer managers from the first division. Their figures come from the rules, so the
/// posts are updated when the rules change.
/// </summary>
sealed class HelpPosts(World world)
{
    /// <summary>The name of the post that explains that computer managers write in the forum, too. Its author is the server itself.</summary>
    const string Welcome = "welcome";

    sealed record HelpPost(string Name, int Topic, string Title, string Text, bool IsPinned = false);

    readonly HelpPost[] all =
    [
        new("tired", ForumTopics.Help, $"A gym session costs {Gym.Price}",
            "Every match tires your players, and every day off helps. Send those who play every match to the gym: a tired player is worth fewer stars."),
        new("pitch", ForumTopics.Leagues, "Your pitch helps the visitors, too",
            "Green suits seam, crumbling suits spin, flat suits batsmen, and always on both sides. Prepare it for your squad, not against theirs."),
        new("age", ForumTopics.Anything, $"Players fade from {SkillPoints.DeclineAge}",
            $"Some retire at {Careers.MinRetirementAge}, all by {Careers.MaxRetirementAge}. Have a youngster ready, and you won't have to buy in a hurry."),
        new("late", ForumTopics.Market, "The last second isn't the last",
            $"A late bid keeps an auction open for another {world.Clock.SecondsTo(world.Now + Market.MinTimeAfterBid)} seconds, so "
                + "that others can respond. Decide beforehand what he's worth to you."),
        new("cheap", ForumTopics.Market, "Ask for what he's worth",
            "Or for a little less, if he has to go. Ask for half, and half is what you'll get: two clubs rarely want the same player. "
                + $"You can list {ClubRules.MaxSalesPerSeason} players a season."),
        new("slow", ForumTopics.Market, "Sell slowly, pay more",
            $"The agent takes {string.Join(", ", Market.Durations.Select(sale => $"{sale.Fee}% for {Quantity.OfTime(sale.Hours * WorldClock.Hour)}"))} in "
                + "world time. But the longer he's for sale, the more clubs will see him, and one of them may need him."),
        new("up", ForumTopics.Leagues, "Two ways up",
            $"Top the table, or win the playoffs of the top {Playoffs.ClubCount}: both go up. So if you finish fourth, nothing is lost yet."),
        new("wins", ForumTopics.Help, $"The first {Ladder.RewardedWins} wins a day pay best",
            $"On the 5-over ladder they earn money and reputation, and so do your first {FiveOverPool.RewardedWins} wins in the pool. "
                + "After that, you play for your rating.", IsPinned: true),
        new("bowlers", ForumTopics.Help, $"{LineupRules.MinBowlers} bowlers, {LineupRules.MaxBowlerOvers} overs each",
            "Nobody bowls two overs in a row, and the keeper never bowls. Seamers like the early overs, spinners the later ones.", IsPinned: true),
        new("newcomers", ForumTopics.Leagues, "Out of the qualifiers",
            $"There are {Qualifiers.ClubCount} clubs, and the top {ClubRules.PromotedCount(1)} go up. If you miss out, you can try again straight away.",
            IsPinned: true),
    ];

    /// <summary>Adds the help posts that are missing, and updates those whose text has changed.</summary>
    public void UpdateAll()
    {
        var experts = world.Pyramid.Of(1)[0].Table.Select(standing => world.ManagerOf(standing.ClubId))
            .Where(manager => manager.IsComputer).ToList();
        foreach (var (i, help) in all.Index()) UpdatePost(help, experts.Count == 0 ? 0 : experts[i % experts.Count].Id);
        UpdatePost(new(
            Welcome, ForumTopics.Anything, "Who writes here?",
            "People write here, and so do computer managers, who have \"computer\" after their names. The computer managers only report what has "
                + "happened in this world, or what the game manual says.\n\nBe kind to each other. Whoever runs this server reads what you report.",
            IsPinned: true), writerId: 0);
    }

    void UpdatePost(HelpPost help, int writerId)
    {
        string source = $"help {help.Name}";
        if (world.ForumThreadsFrom[source].FirstOrDefault() is not { } thread)
            // backdated to when the first person joined, so that later stories are listed above it
            world.Forum.Add(new()
            {
                ManagerId = writerId, Topic = help.Topic, Title = help.Title, Text = help.Text, Source = source, IsHelp = true, IsPinned = help.IsPinned,
            }).At = world.Managers.Where(manager => !manager.IsComputer).Min(manager => manager.JoinedAt);
        else if ((thread.Title, thread.Text, thread.Topic, thread.IsPinned) != (help.Title, help.Text, help.Topic, help.IsPinned))
            (world.ForumThreads.Edit(thread).Title, thread.Text, thread.Topic, thread.IsPinned) = (help.Title, help.Text, help.Topic, help.IsPinned);
    }
}

sealed partial class World
{
    public HelpPosts HelpPosts => field ??= Component<HelpPosts>();
}
