namespace Vantrel.Server;

/// <summary>Tells managers what cups bring them: each result in the inbox, and a place among the last four wherever they are.</summary>
sealed class CupNews(World world)
{
    /// <summary>The worst place that is worth a celebration: that of both who have lost their semi-finals.</summary>
    const int LastCelebrated = 3;

    /// <summary>So many opponents write to a manager on a real day: whoever plays in all cups meets many.</summary>
    const int MostWords = 3;

    /// <summary>So long a result is news.</summary>
    const int Fresh = 2 * WorldClock.Hour;

    /// <summary>Everybody hears whom he meets first, while there is time to get ready.</summary>
    public void TellDraw(Cup cup)
    {
        var kind = world.CupRounds.KindOf(cup);
        string title = kind.TitleOf(cup), page = kind.HasLineups ? PageNames.SetOrder : PageNames.Match;
        foreach (var match in world.TiesIn[(cup.Id, cup.Round)].SelectMany(tie => world.MatchesOfTie[tie.Id]))
            foreach (var club in new[] { match.HomeId, match.AwayId }.Where(world.IsManaged).Select(id => world.Clubs[id]))
            {
                string news = $"We begin the {title} against {world.Clubs[match.OpponentOf(club.Id)].Name}";
                Tell(club, match, news, page, match.StartsAt, together => $"We begin the {kind.Title} with {together.Count} teams");
            }
    }

    /// <summary>Only the latest result of a cup waits to be read: whoever comes back finds the one that counts.</summary>
    public void TellResult(Club club, LeagueMatch match)
    {
        if (!world.IsManaged(club.Id) || world.CupRounds.CupOf(match) is not { } cup) return;
        ForgetResults(club, cup);
        var kind = world.CupRounds.KindOf(cup);
        string round = world.CupRounds.NameOf(cup, match.Round), news = $"{MatchCards.ResultFor(club, match, world)} · {kind.TitleOf(cup)}, {round}";
        Tell(club, match, news, PageNames.MatchSummary, world.Now + Fresh, together =>
            $"{together.Count(one => one.WinnerId == club.Id)} of our {together.Count} teams have won · {kind.Title}, {round}");
    }

    /// <summary>A club can have several teams in a cup. What they do at the same moment is told in one line, which takes the place of the last one.</summary>
    void Tell(Club club, LeagueMatch match, string news, string page, long urgentUntil, Func<List<LeagueMatch>, string> ofSeveral)
    {
        var together = world.MatchesOf(club.Id).FindAll(other => other.Kind == match.Kind && other.StartsAt == match.StartsAt && other.Status == match.Status);
        if (together.Count == 1)
        {
            world.Notices.Tell(club, news, page, match.Id, urgentUntil);
            return;
        }
        string pageOfAll = world.MatchKinds.Find<CupKind>(match.Kind).Page;
        foreach (var notice in world.Notices.Of(world.Managers[club.ManagerId]).Where(notice => notice.UrgentUntil > 0))
            if (notice.Page == pageOfAll || notice.Page == page && together.Exists(other => other.Id == notice.PageId)) world.Inbox.Remove(notice);
        world.Notices.Tell(club, ofSeveral(together), pageOfAll, urgentUntil: urgentUntil);
    }

    void ForgetResults(Club club, Cup cup)
    {
        foreach (var notice in world.Notices.Of(world.Managers[club.ManagerId]).Where(notice => notice is { IsRead: false, Page: PageNames.MatchSummary }))
            if (world.Matches.Find(notice.PageId) is { } match && world.CupRounds.CupOf(match) == cup) world.Inbox.Change(notice).IsRead = true;
    }

    /// <summary>A club has come so far, and not further. What that has brought is booked already.</summary>
    public void TellEnd(Cup cup, CupEntry entry, Club club, int place, int money, int reputation, ChestRewardsData? won)
    {
        var kind = world.CupRounds.KindOf(cup);
        string title = kind.TitleOf(cup);
        string text = place switch
        {
            1 => $"The {title} is ours!",
            2 => $"We are second in the {title}!",
            _ when entry.LostIn < kind.GroupRounds => $"Others go on from our group in the {title}",
            _ => $"We have reached the {world.CupRounds.LastOf(cup, entry)} of the {title}",
        };
        if (place > LastCelebrated)
        {
            string prizes = string.Join(" and ", WordsFor(money, won));
            world.Notices.Tell(club, text + (prizes == "" ? "." : $", which brings {prizes}."), kind.Page, kind.PageIdOf(cup));
            return;
        }
        // the celebration tells it
        ForgetResults(club, cup);
        if (world.Popups.Celebrate(club, NewsKind.CupEnd, text, money: money, reputation: reputation, value: entry.Id) is { } popup) popup.Won = won;
    }

    static IEnumerable<string> WordsFor(int money, ChestRewardsData? won)
    {
        if (money > 0) yield return AppHelper.FormatMoney(money);
        if (won == null) yield break;
        if (won.PccRewards.Count > 0) yield return Quantity.Of(won.PccRewards.Count, "coach card");
        if (won.JerseyReward.Count > 0) yield return Quantity.Of(won.JerseyReward.Sum(jersey => jersey.Points), "jersey point");
    }

    /// <summary>A computer manager writes to whom he has knocked out, or who has knocked him out.</summary>
    public void Speak(CupEntry winner, CupEntry loser)
    {
        foreach (var (one, other) in winner.Clubs.Zip(loser.Clubs, (one, other) => (world.Managers[world.Clubs[one].ManagerId], world.Managers[world.Clubs[other].ManagerId])))
        {
            Write(one, other, Topic.KnockedYouOut);
            Write(other, one, Topic.KnockedOutByYou);
        }
    }

    void Write(Manager writer, Manager reader, Topic topic)
    {
        if (!writer.IsComputer || reader.IsComputer || world.Deeds.Today(reader).Of(Deeds.CupWords) >= MostWords) return;
        world.Deeds.Note(reader, Deeds.CupWords);
        world.SmallTalk.Write(writer, reader, topic);
    }
}

sealed partial class World
{
    public CupNews CupNews => field ??= Part<CupNews>();
}
