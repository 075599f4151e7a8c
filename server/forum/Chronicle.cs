namespace Vantrel.Server;

/// <summary>
/// Tells in the forum what has happened in the world: the best story of each day, and a few when a season is over. The manager whom it is
/// about tells it, and others who are in it answer. Nothing is told while nobody could read it.
/// </summary>
sealed class Chronicle : IHappening
{
    const int MostOfADay = 1, MostOfASeason = 6;

    /// <summary>What is worth less isn't told at all.</summary>
    const int LeastWorth = 38;

    /// <summary>Real seconds after which somebody who hasn't come by isn't written for.</summary>
    const int Patience = WorldClock.Hour;

    /// <summary>When the matches of a day are over and their results have sunk in.</summary>
    const int Deadline = 10 * WorldClock.Hour;

    /// <summary>How much dearer a story is that concerns a reader's club, his league or his alliance.</summary>
    const int OfOwn = 40, OfOwnLeague = 25, OfOwnAlliance = 15;

    /// <summary>So many of the latest posts make another story of their kind less interesting.</summary>
    const int Remembered = 10, Boredom = 60;

    const float ChanceOfAnAnswer = .7f;

    /// <summary>What somebody adds who has no part in it.</summary>
    static readonly Remarks ofWitnesses = new(
        ["It had to be told.", "That is worth a post, I think.", "I like to read such things, so I write one."],
        ["I only write down what stands in the books.", "Make of it what you will.", "The books say so. I've looked twice."],
        ["I've seen it, and I say so.", "Credit where it is due.", "Even I read that line twice."],
        ["Did you know that?!", "Who can top that?!", "I had to tell somebody!"]);

    readonly World world;
    readonly List<Reporter> reporters;

    /// <summary>What is told changes nothing else in the world.</summary>
    readonly Dice dice;

    public Chronicle(World world)
    {
        (this.world, dice) = (world, new(world.Options.Seed + (ulong)world.Now));
        reporters = world.PartsOf<Reporter>();
    }

    public long Due => world.Calendar.NextStories;

    public void Happen()
    {
        world.Calendars.Change(world.Calendar).NextStories = (world.Now - Deadline) / WorldClock.Day * WorldClock.Day + WorldClock.Day + Deadline;
        var readers = world.Managers.Where(manager => !manager.IsComputer && manager.SeenAt > world.Clock.Unix - Patience).ToList();
        if (readers.Count > 0) Publish(readers);
    }

    void Publish(List<Manager> readers)
    {
        var today = new Edition(world);
        var found = reporters.SelectMany(reporter => reporter.Find(today).Select(story => (By: reporter, Story: story)))
            .Where(one => world.ForumThreadsFrom[KindOf(one.By) + one.Story.Source].Count == 0).ToList();
        for (int i = today.IsFirstOfSeason ? MostOfASeason : MostOfADay; i > 0 && found.Count > 0; i--)
        {
            var best = found.MaxBy(one => WorthOf(one.By, one.Story, readers));
            if (WorthOf(best.By, best.Story, readers) < LeastWorth) return;
            Tell(best.By, best.Story);
            // one day is enough for a club
            found.RemoveAll(one => one.Story.Hero == best.Story.Hero);
        }
    }

    int WorthOf(Reporter by, Story story, List<Manager> readers)
    {
        var latest = world.ForumThreads.Where(thread => thread.Source != "" && !thread.IsHelp).TakeLast(Remembered).Reverse().ToList();
        int last = latest.FindIndex(thread => thread.Source.StartsWith(KindOf(by), StringComparison.Ordinal));
        return story.Worth + readers.Max(reader => Concern(story, reader)) - (last == -1 ? 0 : Boredom * (Remembered - last) / Remembered);
    }

    static string KindOf(Reporter reporter) => $"{reporter.GetType().Name} ";

    int Concern(Story story, Manager reader)
    {
        var (own, clubs) = (world.Clubs[reader.ClubId], story.Others.Prepend(story.Hero).ToList());
        return clubs.Contains(own) ? OfOwn
            : clubs.Exists(club => club.LeagueId == own.LeagueId) ? OfOwnLeague
            : clubs.Exists(club => world.Alliances.Of(reader) is { } alliance && world.Alliances.Of(world.Managers[club.ManagerId]) == alliance) ? OfOwnAlliance
            : world.Pyramid.StepsOf(story.Hero);
    }

    void Tell(Reporter by, Story story)
    {
        var clubs = story.Others.Prepend(story.Hero).Where(club => !world.IsManaged(club.Id)).ToList();
        // of a person somebody else tells
        var writer = clubs.Count > 0 ? world.Managers[clubs[0].ManagerId] : SomebodyNear(story.Hero);
        string remark = Choose(clubs.Count == 0 ? ofWitnesses : clubs[0] == story.Hero ? by.Own : by.Others, writer, story);
        var thread = world.Forum.Add(new()
        {
            ManagerId = writer.Id, Topic = by.Topic, Title = story.Title, Text = $"{story.Text}\n\n{remark}".TrimEnd(), Source = KindOf(by) + story.Source,
        });
        foreach (var club in clubs.Skip(1).Where(_ => dice.Chance(ChanceOfAnAnswer)))
            if (Choose(by.Others, world.Managers[club.ManagerId], story) is not "" and var answer) world.ForumLife.Plan(thread, club.ManagerId, answer);
        foreach (var manager in FriendsOf(story, writer)) world.ForumLife.LetLike(manager, thread);
    }

    /// <summary>Something that hasn't been said lately.</summary>
    string Choose(Remarks remarks, Manager speaker, Story story)
    {
        var facts = new Dictionary<string, string> { ["hero"] = story.Hero.Name, ["other"] = story.Others.FirstOrDefault()?.Name ?? "" };
        var said = world.ForumThreads.Select(thread => thread.Text).Concat(world.ForumAnswers.Select(answer => answer.Text)).ToList();
        var fitting = remarks.Of(speaker).Select(remark => Phrases.Fill(remark, facts)).ToList();
        if (fitting.Count == 0) return "";
        return dice.Pick([.. fitting.GroupBy(remark => said.FindLastIndex(text => text.Contains(remark))).MinBy(group => group.Key)!]);
    }

    Manager SomebodyNear(Club club)
    {
        var top = world.Pyramid.Of(1)[0];
        var near = (world.Leagues.Find(club.LeagueId) ?? top).Table.Concat(top.Table)
            .Select(standing => world.ManagerOf(standing.ClubId));
        return dice.Pick([.. near.Where(manager => manager.IsComputer)]);
    }

    /// <summary>Those who like to read it: it is about their club, their league or their alliance. Not everybody says so.</summary>
    List<Manager> FriendsOf(Story story, Manager writer)
    {
        var league = world.Leagues.Find(story.Hero.LeagueId)?.Table.Select(standing => world.ManagerOf(standing.ClubId)) ?? [];
        var alliance = world.Alliances.Of(world.Managers[story.Hero.ManagerId]) is { } own ? world.Alliances.ManagersOf(own) : [];
        return [.. league.Union(alliance).Where(manager => manager.IsComputer && manager != writer && dice.Chance(Tempers.Of(manager) switch
        {
            Temper.Warm => .4f, Temper.Eager => .3f, Temper.Dry => .1f, _ => manager.ClubId == story.Hero.Id ? .9f : 0,
        }))];
    }
}
