namespace Vantrel.Server;

/// <summary>
/// Posts that explain how something works, written in the names of computer managers from the first division. Their figures come from the rules, so
/// the posts are updated when the rules change.
/// </summary>
sealed class HelpPosts(World world)
{
    /// <summary>The name of the post in which the server itself says who writes in the forum.</summary>
    const string Welcome = "welcome";

    sealed record HelpPost(string Name, int Topic, string Title, string Text, bool IsPinned = false);

    readonly HelpPost[] all =
    [
        new("tired", ForumTopics.Help, $"A gym session costs {Gym.Price}",
            "Each match tires your players, and each day of rest helps. Send those who play every match to the gym: a tired player is worth fewer stars."),
        new("pitch", ForumTopics.Leagues, "Your pitch helps the visitors, too",
            "Green for seam, crumbling for spin, flat for batsmen, and always for both sides. Prepare it for your squad, not against theirs."),
        new("age", ForumTopics.Anything, $"They fade from {SkillPoints.DeclineAge}",
            $"Some retire at {Careers.MinRetirementAge}, all by {Careers.MaxRetirementAge}. With somebody young ready, you don't have to buy in a hurry."),
        new("late", ForumTopics.Market, "The last second isn't the last",
            $"A late bid keeps an auction open for another {world.Clock.SecondsTo(world.Now + Market.MinTimeAfterBid)} seconds, so others can "
                + $"answer. Decide "
                + "beforehand what he is worth to you."),
        new("cheap", ForumTopics.Market, "Ask for what he's worth",
            "Or for a little less, if he has to go. Ask for half, and you get half: two clubs rarely want the same player. "
                + $"You can list {ClubRules.MaxSalesPerSeason} players a season."),
        new("slow", ForumTopics.Market, "Sell slowly, pay more",
            $"The agent takes {string.Join(", ", Market.Durations.Select(sale => $"{sale.Fee}% for {Quantity.OfTime(sale.Hours * WorldClock.Hour)}"))} in "
                + "world time. But more clubs look at a player who is for sale longer, and one of them may need him."),
        new("up", ForumTopics.Leagues, "Two ways up",
            $"Top the table, or win the cup of the best {Playoffs.ClubCount}: both go up. If you finish fourth, nothing is lost yet."),
        new("wins", ForumTopics.Help, $"{Ladder.RewardedWins} wins a day pay best",
            $"The first {Ladder.RewardedWins} on the 5-over ladder earn money and reputation, and so do the first {FiveOverPool.RewardedWins} in the pool. "
                + $"After that "
                + "you play for your rating.", IsPinned: true),
        new("bowlers", ForumTopics.Help, $"{LineupRules.MinBowlers} bowlers, {LineupRules.MaxBowlerOvers} overs each",
            "Nobody bowls two overs in a row, and the keeper never bowls. Seamers like the early overs, spinners the later ones.", IsPinned: true),
        new("newcomers", ForumTopics.Leagues, "Out of the qualifiers",
            $"{Qualifiers.ClubCount} clubs, and the best {ClubRules.PromotedCount(1)} go up. Miss out, and you can try again at once: nothing is lost "
                + $"but the matches.",
            IsPinned: true),
    ];

    /// <summary>Adds the help posts that are missing, and updates those whose text has changed.</summary>
    public void UpdateAll()
    {
        var experts = world.Pyramid.Of(1)[0].Table.Select(standing => world.ManagerOf(standing.ClubId))
            .Where(manager => manager.IsComputer).ToList();
        foreach (var (i, help) in all.Index()) UpdatePost(help, experts.Count == 0 ? 0 : experts[i % experts.Count].Id);
        UpdatePost(new(
            Welcome, ForumTopics.Anything, "Who writes here",
            "People and computer managers write here: the latter have \"computer\" after their names. They only report what has happened in this world, or "
                + "what the game manual says.\n\nBe kind to each other. Whoever runs this server reads what you report.",
            IsPinned: true), writerId: 0);
    }

    void UpdatePost(HelpPost help, int writerId)
    {
        string source = $"help {help.Name}";
        if (world.ForumThreadsFrom[source].FirstOrDefault() is not { } thread)
            // dated back to when the first person joined, so that later stories are listed above it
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
