namespace Vantrel.Server;

/// <summary>
/// Publishes forum posts about what has happened in the world: the best story of each day, and a few at the end of a
/// season. Each is written by the computer manager whom it is about, and others who appear in it may answer. Nothing is
/// published while nobody is there to read it.
/// </summary>
sealed class StoryPublisher : IScheduled
{
    const int MaxStoriesPerDay = 1;
    const int MaxStoriesPerSeason = 6;

    /// <summary>The minimum worth of a story that is published.</summary>
    const int MinWorth = 38;

    /// <summary>How long managers still count as readers after their last request, in real seconds.</summary>
    const int ReaderTimeout = WorldClock.Hour;

    /// <summary>
    /// The time of day at which stories are published, in world time. The day's matches are over by then.
    /// </summary>
    const int PublishingTime = 10 * WorldClock.Hour;

    /// <summary>How much more a story is worth if it concerns a reader's own club, league or alliance.</summary>
    const int WorthOfOwnClub = 40;
    const int WorthOfOwnLeague = 25;
    const int WorthOfOwnAlliance = 15;

    /// <summary>
    /// A story is worth less if one of the latest <see cref="RecentStories"/> was of the same kind. Its worth drops the
    /// most, by <see cref="MaxRepetitionLoss"/>, if that was the very last story.
    /// </summary>
    const int RecentStories = 10;
    const int MaxRepetitionLoss = 60;

    const float ChanceOfAnAnswer = .7f;

    /// <summary>Remarks by writers whose own clubs don't appear in the story.</summary>
    static readonly Remarks ofWitnesses = new(
        ["Somebody had to tell you.", "That's worth a post, I think.", "I like reading these, so I wrote one."],
        ["I only write down what's in the books.", "Make of it what you will.", "It's in the books. I checked twice."],
        ["I call it as I see it.", "Credit where it's due.", "Even I had to read that twice."],
        ["Did you know that?!", "Who can top that?!", "I had to tell somebody!"]
    );

    readonly World world;
    readonly List<StoryFinder> finders;

    /// <summary>A separate random generator, so that stories change nothing else in the world.</summary>
    readonly Dice dice;

    public StoryPublisher(World world)
    {
        this.world = world;
        dice = new(world.Options.Seed + (ulong)world.Now);
        finders = world.ComponentsOf<StoryFinder>();
    }

    public long Due => world.Calendar.NextStories;

    public void Run()
    {
        world.Calendars.Edit(world.Calendar).NextStories =
            (world.Now - PublishingTime) / WorldClock.Day * WorldClock.Day + WorldClock.Day + PublishingTime;
        var readers = world
            .Managers.Where(manager => !manager.IsComputer && manager.SeenAt > world.Clock.Unix - ReaderTimeout)
            .ToList();
        if (readers.Count > 0)
            Publish(readers);
    }

    void Publish(List<Manager> readers)
    {
        var today = new DailyEvents(world);
        var found = finders
            .SelectMany(finder => finder.Find(today).Select(story => (By: finder, Story: story)))
            .Where(one => world.ForumThreadsFrom[KindOf(one.By) + one.Story.Key].Count == 0)
            .ToList();
        for (int i = today.IsFirstOfSeason ? MaxStoriesPerSeason : MaxStoriesPerDay; i > 0 && found.Count > 0; i--)
        {
            var best = found.MaxBy(one => WorthOf(one.By, one.Story, readers));
            if (WorthOf(best.By, best.Story, readers) < MinWorth)
                return;
            PublishStory(best.By, best.Story);
            // at most one story about each club
            found.RemoveAll(one => one.Story.MainClub == best.Story.MainClub);
        }
    }

    int WorthOf(StoryFinder finder, Story story, List<Manager> readers)
    {
        var latest = world
            .ForumThreads.Where(thread => thread.Source != "" && !thread.IsHelp)
            .TakeLast(RecentStories)
            .Reverse()
            .ToList();
        int last = latest.FindIndex(thread => thread.Source.StartsWith(KindOf(finder), StringComparison.Ordinal));
        return story.Worth
            + readers.Max(reader => WorthFor(story, reader))
            - (last == -1 ? 0 : MaxRepetitionLoss * (RecentStories - last) / RecentStories);
    }

    static string KindOf(StoryFinder finder) => $"{StoredNames.Of(finder.GetType())} ";

    int WorthFor(Story story, Manager reader)
    {
        var own = world.Clubs[reader.ClubId];
        var clubs = story.OtherClubs.Prepend(story.MainClub).ToList();
        return clubs.Contains(own) ? WorthOfOwnClub
            : clubs.Exists(club => club.LeagueId == own.LeagueId) ? WorthOfOwnLeague
            : clubs.Exists(club =>
                world.Alliances.Of(reader) is { } alliance
                && world.Alliances.Of(world.Managers[club.ManagerId]) == alliance
            )
                ? WorthOfOwnAlliance
            : world.Pyramid.PrizeFactorOf(story.MainClub);
    }

    void PublishStory(StoryFinder finder, Story story)
    {
        var clubs = story.OtherClubs.Prepend(story.MainClub).Where(club => !world.IsHumanClub(club.Id)).ToList();
        // if all clubs in the story belong to human managers, it is written by a computer manager from the main club's
        // league or from the top league
        var writer = clubs.Count > 0 ? world.Managers[clubs[0].ManagerId] : PickManagerNear(story.MainClub);
        string remark = Choose(
            clubs.Count == 0 ? ofWitnesses
                : clubs[0] == story.MainClub ? finder.OwnRemarks
                : finder.OtherRemarks,
            writer,
            story
        );
        var thread = world.Forum.Add(
            new()
            {
                ManagerId = writer.Id,
                Topic = finder.Topic,
                Title = story.Title,
                Text = $"{story.Text}\n\n{remark}".TrimEnd(),
                Source = KindOf(finder) + story.Key,
            }
        );
        foreach (var club in clubs.Skip(1).Where(_ => dice.Chance(ChanceOfAnAnswer)))
            if (Choose(finder.OtherRemarks, world.Managers[club.ManagerId], story) is not "" and var answer)
                world.ForumSimulation.PlanAnswer(thread, club.ManagerId, answer);
        foreach (var manager in LikersOf(story, writer))
            world.ForumSimulation.LetLike(manager, thread);
    }

    /// <summary>
    /// Picks a remark that hasn't been made yet, or else the one that was made longest ago. Empty if there are none.
    /// </summary>
    string Choose(Remarks remarks, Manager speaker, Story story)
    {
        var facts = new Dictionary<string, string>
        {
            ["hero"] = story.MainClub.Name,
            ["other"] = story.OtherClubs.FirstOrDefault()?.Name ?? "",
        };
        var said = world
            .ForumThreads.Select(thread => thread.Text)
            .Concat(world.ForumAnswers.Select(answer => answer.Text))
            .ToList();
        var fitting = remarks.Of(speaker).Select(remark => Phrases.Fill(remark, facts)).ToList();
        if (fitting.Count == 0)
            return "";
        return dice.Pick([
            .. fitting.GroupBy(remark => said.FindLastIndex(text => text.Contains(remark))).MinBy(group => group.Key)!,
        ]);
    }

    Manager PickManagerNear(Club club)
    {
        var top = world.Pyramid.Of(1)[0];
        var near = (world.Leagues.Find(club.LeagueId) ?? top)
            .Table.Concat(top.Table)
            .Select(standing => world.ManagerOf(standing.ClubId));
        return dice.Pick([.. near.Where(manager => manager.IsComputer)]);
    }

    /// <summary>
    /// Picks the computer managers who like a story about their league or alliance. Their personality determines how
    /// likely they are to do so.
    /// </summary>
    List<Manager> LikersOf(Story story, Manager writer)
    {
        var league = world
            .Leagues.Find(story.MainClub.LeagueId)
            ?.Table.Select(standing => world.ManagerOf(standing.ClubId))
            ?? [];
        var alliance = world.Alliances.Of(world.Managers[story.MainClub.ManagerId]) is { } own
            ? world.Alliances.ManagersOf(own)
            : [];
        return
        [
            .. league
                .Union(alliance)
                .Where(manager =>
                    manager.IsComputer
                    && manager != writer
                    && dice.Chance(
                        Personalities.Of(manager) switch
                        {
                            Personality.Warm => .4f,
                            Personality.Eager => .3f,
                            Personality.Dry => .1f,
                            _ => manager.ClubId == story.MainClub.Id ? .9f : 0,
                        }
                    )
                ),
        ];
    }
}
