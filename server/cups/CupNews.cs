namespace Vantrel.Server;

/// <summary>
/// Notifies managers of what happens to them in cups. Results go to the inbox. Knockout results are also shown at once,
/// and reaching the semi-finals is celebrated with a popup.
/// </summary>
sealed class CupNews(World world)
{
    /// <summary>The lowest place that is celebrated: that of the losing semi-finalists.</summary>
    public const int LastCelebratedRank = 3;

    /// <summary>
    /// The maximum number of opponents who send a manager a message per real day. A manager who plays in all cups meets
    /// many more.
    /// </summary>
    const int MaxRemarksPerDay = 3;

    /// <summary>How long a result stays urgent news, in world time.</summary>
    public const int UrgentDuration = 2 * WorldClock.Hour;

    /// <summary>
    /// Notifies managers of their first opponent in a cup, and of their first opponent after the group stage. The
    /// second notice also tells them that they have got through, which the result of their last group match doesn't
    /// show. The notices are urgent if there is a line-up to set.
    /// </summary>
    public void NotifyOfDraw(Cup cup)
    {
        foreach (var match in world.TiesIn[(cup.Id, cup.Round)].SelectMany(tie => world.MatchesOfTie[tie.Id]))
        foreach (var club in match.ClubIds.Where(world.IsHumanClub).Select(id => world.Clubs[id]))
            NotifyOfOpponent(cup, match, club);
    }

    /// <summary>Tells a manager whom the club plays at the start of the cup, or after the group stage.</summary>
    void NotifyOfOpponent(Cup cup, ClubMatch match, Club club)
    {
        var kind = world.CupRounds.KindOf(cup);
        string page = kind.HasLineups ? PageNames.Lineup : PageNames.Match;
        long urgentUntil = kind.HasLineups ? match.StartsAt : 0;
        if (world.MultiTeamCupNews.TryNotifyOfDraw(cup, match, club, page, urgentUntil))
            return;
        string title = kind.TitleOf(cup);
        string opponent = world.Clubs[match.OpponentOf(club.Id)].Name;
        string news =
            cup.Round == 0
                ? $"We start the {title} against {opponent}"
                : $"We got through our group in the {title}, and now play {opponent}";
        world.Notices.Add(world.ManagerOf(club.Id), news, page, match.Id, urgentUntil);
    }

    /// <summary>Notifies managers that a round begins later than announced on the cup's page.</summary>
    public void NotifyOfDelay(Cup cup, List<CupEntry> remaining)
    {
        var kind = world.CupRounds.KindOf(cup);
        string news =
            $"The {world.CupRounds.NameOf(cup, cup.Round)} of the {kind.TitleOf(cup)} has been postponed because of the playoffs.";
        foreach (var entry in remaining)
            world.Notices.Add(
                world.ManagerOf(entry.ClubId),
                news,
                kind.Page,
                kind.PageIdOf(cup, world.Clubs[entry.ClubId]),
                urgentUntil: world.Now + UrgentDuration
            );
    }

    /// <summary>
    /// Notifies a manager of a result. Earlier results of the same cup are marked as read, so that only the latest one
    /// is unread.
    /// </summary>
    public void NotifyOfResult(Club club, ClubMatch match)
    {
        if (!world.IsHumanClub(club.Id) || world.CupRounds.CupOf(match) is not { } cup)
            return;
        MarkNoticesRead(club, cup);
        var kind = world.CupRounds.KindOf(cup);
        bool hasDecidedTie = kind.HasSingleMatchTies && !kind.IsGroupRound(match.Round);
        long urgentUntil = hasDecidedTie ? world.Now + UrgentDuration : 0;
        if (world.MultiTeamCupNews.TryNotifyOfResults(cup, match, club, urgentUntil))
            return;
        string news = $"{MatchCards.ResultFor(club, match, world)} · {world.CupRounds.NameOf(match)}";
        if (kind.IsLevelKnockout(match))
            news += $". {CupKind.TieRule}";
        world.Notices.Add(world.ManagerOf(club.Id), news, PageNames.MatchSummary, match.Id, urgentUntil);
    }

    /// <summary>
    /// Marks as read the notices that tell a club about earlier results in a cup, and about its first opponent there.
    /// </summary>
    public void MarkNoticesRead(Club club, Cup cup)
    {
        foreach (var notice in world.Notices.NoticesOf(world.Managers[club.ManagerId]))
        {
            bool isAboutMatch = notice.Page is PageNames.MatchSummary or PageNames.Lineup or PageNames.Match;
            if (notice.IsRead || !isAboutMatch)
                continue;
            if (world.Matches.Find(notice.PageId) is { } match && world.CupRounds.CupOf(match) == cup)
                world.Notices.MarkRead(notice);
        }
    }

    /// <summary>
    /// Notifies a manager that the club has been knocked out or has won the cup. The prizes have already been paid.
    /// </summary>
    public void NotifyOfEnd(
        Cup cup,
        CupEntry entry,
        Club club,
        int place,
        int money,
        int reputation,
        KitRewards? otherPrizes
    )
    {
        if (world.MultiTeamCupNews.TryNotifyOfEnd(cup, entry, club, place, money, reputation))
            return;
        if (place > LastCelebratedRank)
        {
            NotifyOfExit(cup, entry, club, place, prizes: DescribePrizes(money, otherPrizes));
            return;
        }
        // the celebration already shows the result
        MarkNoticesRead(club, cup);
        string title = DescribeRank(cup, entry, place);
        string text = DescribePrizes(money: 0, otherPrizes); // the popup shows the money itself
        var popup = Celebrate(cup, entry, club, title, text, money, reputation);
        popup?.Won = otherPrizes;
    }

    /// <summary>Notifies a manager that the club went out too early for a celebration.</summary>
    void NotifyOfExit(Cup cup, CupEntry entry, Club club, int place, string prizes)
    {
        var kind = world.CupRounds.KindOf(cup);
        string news;
        if (kind.IsGroupRound(entry.LostIn))
        {
            string consolation = prizes == "" ? "." : $", but we get {prizes}.";
            news = DescribeRank(cup, entry, place) + consolation;
        }
        else if (prizes != "")
        {
            string round = world.CupRounds.NameOfLastRound(cup, entry);
            news = $"The {round} of the {kind.TitleOf(cup)} has earned us {prizes}.";
        }
        else
            return; // the notice of the result has already said in which round we went out
        // a club often goes out as early as last time
        var manager = world.ManagerOf(club.Id);
        world.Notices.RemoveByMessage(manager, news);
        world.Notices.Add(manager, news, kind.Page, kind.PageIdOf(cup, club));
    }

    /// <summary>
    /// Queues a popup for a trophy or a good place. Alliance cups are decided when the first manager of a new day
    /// starts playing, so the popup tells all other managers that this happened while they were away.
    /// </summary>
    public QueuedPopup? Celebrate(
        Cup cup,
        CupEntry entry,
        Club club,
        string title,
        string text = "",
        int money = 0,
        int reputation = 0
    )
    {
        var popup = world.Popups.Celebrate(club, PopupKind.CupEnd, title, text, money, reputation, entry.Id);
        popup?.HappenedWhileAway |=
            cup.DrawnOn > 0 && world.ActiveDays.HasBegunWithout(world.Managers[popup.ManagerId]);
        return popup;
    }

    /// <param name="teams">The number of the club's teams that have reached this place.</param>
    public string DescribeRank(Cup cup, CupEntry entry, int place, int teams = 1)
    {
        var kind = world.CupRounds.KindOf(cup);
        // the title of an edition can contain the number of a single team's draw
        string title = teams == 1 ? kind.TitleOf(cup) : kind.Title;
        string who = teams == 1 ? "We" : $"{teams} of our teams";
        return place switch
        {
            1 when teams == 1 => $"The {title} is ours!",
            1 => $"{who} have won the {title}!",
            2 => $"{who} came second in the {title}!",
            _ when kind.IsGroupRound(entry.LostIn) => $"{who} didn't get through the group stage of the {title}",
            _ => $"{who} went out in the {world.CupRounds.NameOfLastRound(cup, entry)} of the {title}",
        };
    }

    static string DescribePrizes(int money, KitRewards? otherPrizes)
    {
        var prizes = new List<string>();
        if (money > 0)
            prizes.Add(Format.Money(money));
        if (otherPrizes is { CoachCards.Count: > 0 })
            prizes.Add(Quantity.Of(otherPrizes.CoachCards.Count, "coach card"));
        if (otherPrizes is { JerseyPoints.Count: > 0 })
            prizes.Add(Quantity.Of(otherPrizes.JerseyPoints.Sum(jersey => jersey.Points), "jersey point"));
        return string.Join(" and ", prizes);
    }

    /// <summary>
    /// Makes computer managers write to a human manager whom they have knocked out, or who has knocked them out.
    /// </summary>
    public void SendRemarks(CupEntry winner, CupEntry loser)
    {
        foreach (var (winnerClubId, loserClubId) in winner.ClubIds.Zip(loser.ClubIds))
        {
            var winningManager = world.ManagerOf(winnerClubId);
            var losingManager = world.ManagerOf(loserClubId);
            SendRemark(winningManager, losingManager, Topic.KnockedYouOut);
            SendRemark(losingManager, winningManager, Topic.KnockedOutByYou);
        }
    }

    void SendRemark(Manager writer, Manager reader, Topic topic)
    {
        if (!writer.IsComputer || reader.IsComputer)
            return;
        int remarksToday = world.Actions.Today(reader).CountOf(Actions.CupWords);
        if (remarksToday >= MaxRemarksPerDay)
            return;
        world.Actions.Record(reader, Actions.CupWords);
        world.SmallTalk.PlanMessage(writer, reader, topic);
    }
}

sealed partial class World
{
    public CupNews CupNews => field ??= Component<CupNews>();
}
