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
    static readonly Remarks witnessRemarks = new(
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
        long daysPublished = (world.Now - PublishingTime) / WorldClock.Day;
        long nextPublishingTime = (daysPublished + 1) * WorldClock.Day + PublishingTime;
        world.Calendars.Edit(world.Calendar).NextStories = nextPublishingTime;
        var readers = world
            .Managers.Where(manager => !manager.IsComputer && manager.SeenAt > world.Clock.Unix - ReaderTimeout)
            .ToList();
        if (readers.Count > 0)
            Publish(readers);
    }

    void Publish(List<Manager> readers)
    {
        var today = new DailyEvents(world);
        var stories = new List<(StoryFinder Finder, Story Story)>();
        foreach (var finder in finders)
            world.Steps.Run(finder, () => stories.AddRange(finder.Find(today).Select(story => (finder, story))));
        stories.RemoveAll(found => world.ForumThreadsFrom[SourceOf(found.Finder, found.Story)].Count > 0);
        int maxStories = today.IsFirstOfSeason ? MaxStoriesPerSeason : MaxStoriesPerDay;
        for (int i = 0; i < maxStories && stories.Count > 0; i++)
        {
            var (finder, story) = stories.MaxBy(found => WorthOf(found.Finder, found.Story, readers));
            if (WorthOf(finder, story, readers) < MinWorth)
                return;
            PublishStory(finder, story);
            // at most one story about each club
            stories.RemoveAll(other => other.Story.MainClub == story.MainClub);
        }
    }

    int WorthOf(StoryFinder finder, Story story, List<Manager> readers) =>
        story.Worth + readers.Max(reader => WorthFor(reader, story)) - RepetitionLossOf(finder);

    /// <summary>Returns how much less a story is worth because of recent stories of the same kind.</summary>
    int RepetitionLossOf(StoryFinder finder)
    {
        var latestStories = world
            .ForumThreads.Where(thread => thread.Source != "" && !thread.IsHelp)
            .TakeLast(RecentStories)
            .Reverse()
            .ToList();
        string kind = KindOf(finder);
        int storiesSince = latestStories.FindIndex(thread => thread.Source.StartsWith(kind, StringComparison.Ordinal));
        bool isRepetition = storiesSince >= 0;
        return isRepetition ? MaxRepetitionLoss * (RecentStories - storiesSince) / RecentStories : 0;
    }

    static string KindOf(StoryFinder finder) => $"{StoredNames.NameOf(finder.GetType())} ";

    /// <summary>Returns the <see cref="ForumThread.Source"/> of the post with a story.</summary>
    static string SourceOf(StoryFinder finder, Story story) => KindOf(finder) + story.Key;

    /// <summary>Returns how much more a story is worth because it concerns a reader.</summary>
    int WorthFor(Manager reader, Story story)
    {
        var ownClub = world.Clubs[reader.ClubId];
        if (story.Clubs.Contains(ownClub))
            return WorthOfOwnClub;
        if (story.Clubs.Any(club => club.LeagueId == ownClub.LeagueId))
            return WorthOfOwnLeague;
        var ownAlliance = world.Alliances.AllianceOf(reader);
        if (ownAlliance != null && story.Clubs.Any(club => AllianceOf(club) == ownAlliance))
            return WorthOfOwnAlliance;
        return world.Pyramid.PrizeFactorOf(story.MainClub);
    }

    Alliance? AllianceOf(Club club) => world.Alliances.AllianceOf(world.Managers[club.ManagerId]);

    /// <summary>Publishes a story, and plans the reactions of other computer managers.</summary>
    void PublishStory(StoryFinder finder, Story story)
    {
        var computerClubs = story.Clubs.Where(club => !world.IsHumanClub(club.Id)).ToList();
        var (writer, remarks) = ChooseWriter(finder, story, computerClubs);
        string remark = PickRemark(remarks, writer, story);
        var thread = world.Forum.Add(
            new()
            {
                ManagerId = writer.Id,
                Topic = finder.Topic,
                Title = story.Title,
                Text = $"{story.Text}\n\n{remark}".TrimEnd(),
                Source = SourceOf(finder, story),
            }
        );
        // the first of these clubs is the writer's
        foreach (var club in computerClubs.Skip(1))
            PlanAnswerByChance(thread, club, finder, story);
        foreach (var manager in PickLikers(story, writer))
            world.ForumSimulation.PlanLike(manager, thread);
    }

    void PlanAnswerByChance(ForumThread thread, Club club, StoryFinder finder, Story story)
    {
        if (!dice.Chance(ChanceOfAnAnswer))
            return;
        string answer = PickRemark(finder.OtherRemarks, world.Managers[club.ManagerId], story);
        if (answer != "")
            world.ForumSimulation.PlanAnswer(thread, club.ManagerId, answer);
    }

    /// <summary>
    /// Returns the manager who writes a story, and the remarks that they can make. If all clubs in the story belong to
    /// human managers, it is written by a computer manager from the main club's league or from the top league.
    /// </summary>
    (Manager Writer, Remarks Remarks) ChooseWriter(StoryFinder finder, Story story, List<Club> computerClubs)
    {
        if (computerClubs.Count == 0)
            return (PickManagerNear(story.MainClub), witnessRemarks);
        var club = computerClubs[0];
        return (world.Managers[club.ManagerId], club == story.MainClub ? finder.OwnRemarks : finder.OtherRemarks);
    }

    /// <summary>
    /// Picks a remark that hasn't been made yet, or else the one that was made longest ago. Empty if there are none.
    /// </summary>
    string PickRemark(Remarks remarks, Manager speaker, Story story)
    {
        var facts = new Dictionary<string, string>
        {
            ["hero"] = story.MainClub.Name,
            ["other"] = story.OtherClubs.FirstOrDefault()?.Name ?? "",
        };
        var candidates = remarks.GetFor(speaker).Select(remark => Phrases.Fill(remark, facts)).ToList();
        if (candidates.Count == 0)
            return "";
        var postTexts = world.ForumThreads.Select(thread => thread.Text);
        var answerTexts = world.ForumAnswers.Select(answer => answer.Text);
        var earlierTexts = postTexts.Concat(answerTexts).ToList();
        var leastRecent = candidates
            .GroupBy(remark => earlierTexts.FindLastIndex(text => text.Contains(remark)))
            .MinBy(group => group.Key)!;
        return dice.Pick(leastRecent.ToList());
    }

    Manager PickManagerNear(Club club)
    {
        var topLeague = world.Pyramid.LeaguesOf(1)[0];
        var ownLeague = world.Leagues.Find(club.LeagueId) ?? topLeague;
        var candidates = ownLeague
            .Table.Concat(topLeague.Table)
            .Select(standing => world.ManagerOf(standing.ClubId))
            .Where(manager => manager.IsComputer)
            .ToList();
        // human managers may run all clubs of both leagues
        if (candidates.Count == 0)
            candidates = [.. world.Managers.Where(manager => manager.IsComputer)];
        return dice.Pick(candidates);
    }

    /// <summary>
    /// Picks the computer managers who like a story about their league or alliance. Their personality determines how
    /// likely they are to do so.
    /// </summary>
    List<Manager> PickLikers(Story story, Manager writer)
    {
        var league = world.Leagues.Find(story.MainClub.LeagueId);
        var rivals = league?.Table.Select(standing => world.ManagerOf(standing.ClubId)) ?? [];
        var partners = AllianceOf(story.MainClub) is { } alliance ? world.Alliances.ManagersOf(alliance) : [];
        return rivals
            .Union(partners)
            .Where(manager => manager.IsComputer && manager != writer)
            .Where(manager => dice.Chance(ChanceToLike(story, manager)))
            .ToList();
    }

    static float ChanceToLike(Story story, Manager manager) =>
        Personalities.Of(manager) switch
        {
            Personality.Warm => .4f,
            Personality.Eager => .3f,
            Personality.Dry => .1f,
            _ => manager.ClubId == story.MainClub.Id ? .9f : 0,
        };
}
