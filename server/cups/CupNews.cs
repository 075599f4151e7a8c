namespace Vantrel.Server;

/// <summary>
/// Notifies managers of what happens to them in cups. Results go to the inbox, those of knockouts are also shown at once, and a place among the last
/// four is celebrated with a popup.
/// </summary>
sealed class CupNews(World world)
{
    /// <summary>The lowest place that is celebrated: that of the losing semi-finalists.</summary>
    public const int LastCelebrated = 3;

    /// <summary>The maximum number of opponents who write to a manager on a real day, because a manager who plays in all cups meets many.</summary>
    const int MostWords = 3;

    /// <summary>The world time during which a result is urgent news.</summary>
    public const int Fresh = 2 * WorldClock.Hour;

    /// <summary>
    /// Notifies managers of their first opponent, and of the next one after the groups, because the result of the last group match doesn't tell
    /// whether they go on. The notice is urgent if there is a line-up to set.
    /// </summary>
    public void TellDraw(Cup cup)
    {
        var kind = world.CupRounds.KindOf(cup);
        string title = kind.TitleOf(cup), page = kind.HasLineups ? PageNames.SetOrder : PageNames.Match;
        foreach (var match in world.TiesIn[(cup.Id, cup.Round)].SelectMany(tie => world.MatchesOfTie[tie.Id]))
            foreach (var club in match.ClubIds.Where(world.IsManaged).Select(id => world.Clubs[id]))
            {
                long urgentUntil = kind.HasLineups ? match.StartsAt : 0;
                if (world.TeamsNews.TellDraw(cup, match, club, page, urgentUntil)) continue;
                string opponent = world.Clubs[match.OpponentOf(club.Id)].Name;
                string news = cup.Round == 0 ? $"We begin the {title} against {opponent}" : $"We go on from our group in the {title}, and meet {opponent}";
                world.Notices.Tell(world.ManagerOf(club.Id), news, page, match.Id, urgentUntil);
            }
    }

    /// <summary>Notifies managers that a round begins later than the cup's page has said.</summary>
    public void TellWait(Cup cup, List<CupEntry> left)
    {
        var kind = world.CupRounds.KindOf(cup);
        string news = $"The {world.CupRounds.NameOf(cup, cup.Round)} of the {kind.TitleOf(cup)} waits for the playoffs.";
        foreach (var entry in left)
            world.Notices.Tell(world.ManagerOf(entry.ClubId), news, kind.Page, kind.PageIdOf(cup, world.Clubs[entry.ClubId]), urgentUntil: world.Now + Fresh);
    }

    /// <summary>Notifies a manager of a result. Earlier results of the same cup are marked as read, so that only the latest one is waiting.</summary>
    public void TellResult(Club club, LeagueMatch match)
    {
        if (!world.IsManaged(club.Id) || world.CupRounds.CupOf(match) is not { } cup) return;
        ForgetNews(club, cup);
        var kind = world.CupRounds.KindOf(cup);
        long urgentUntil = match.Round < kind.GroupRounds || !kind.IsDecidedByOne ? 0 : world.Now + Fresh;
        if (world.TeamsNews.TellResults(cup, match, club, urgentUntil)) return;
        string news = $"{MatchCards.ResultFor(club, match, world)} · {world.CupRounds.NameOf(match)}{(kind.LacksWinner(match) ? $". {CupKind.TieRule}" : "")}";
        world.Notices.Tell(world.ManagerOf(club.Id), news, PageNames.MatchSummary, match.Id, urgentUntil);
    }

    /// <summary>Marks a club's notices of earlier results and of its first opponent in a cup as read.</summary>
    public void ForgetNews(Club club, Cup cup)
    {
        foreach (var notice in world.Notices.Of(world.Managers[club.ManagerId])
            .Where(notice => notice is { IsRead: false, Page: PageNames.MatchSummary or PageNames.SetOrder or PageNames.Match }))
            if (world.Matches.Find(notice.PageId) is { } match && world.CupRounds.CupOf(match) == cup) world.Notices.See(notice);
    }

    /// <summary>Notifies a manager that the club has been knocked out or has won the cup. The prizes have been booked already.</summary>
    public void TellEnd(Cup cup, CupEntry entry, Club club, int place, int money, int reputation, ChestRewardsData? won)
    {
        if (world.TeamsNews.TellEnd(cup, entry, club, place, money, reputation)) return;
        if (place <= LastCelebrated)
        {
            // the celebration shows the result
            ForgetNews(club, cup);
            if (Celebrate(cup, entry, club, Words(cup, entry, place), string.Join(" and ", WordsFor(0, won)), money, reputation) is { } popup) popup.Won = won;
            return;
        }
        var kind = world.CupRounds.KindOf(cup);
        string prizes = string.Join(" and ", WordsFor(money, won));
        string? news = entry.LostIn < kind.GroupRounds ? Words(cup, entry, place) + (prizes == "" ? "." : $", which brings {prizes}.")
            // the result of a knockout match has already told the round
            : prizes == "" ? null : $"The {world.CupRounds.LastOf(cup, entry)} of the {kind.TitleOf(cup)} has brought us {prizes}.";
        if (news != null) world.Notices.Tell(world.ManagerOf(club.Id), news, kind.Page, kind.PageIdOf(cup, club));
    }

    /// <summary>
    /// Queues a popup for a trophy or a good place. Cups of alliances are decided when the first manager begins a new day; for managers who come
    /// later, this happened while they were away.
    /// </summary>
    public QueuedPopup? Celebrate(Cup cup, CupEntry entry, Club club, string title, string text = "", int money = 0, int reputation = 0)
    {
        var popup = world.Popups.Celebrate(club, NewsKind.CupEnd, title, text, money, reputation, entry.Id);
        popup?.WhileAway |= cup.DrawnOn > 0 && world.PeopleDays.HasBegunWithout(world.Managers[popup.ManagerId]);
        return popup;
    }

    /// <param name="teams">The number of the club's teams that have reached this place.</param>
    public string Words(Cup cup, CupEntry entry, int place, int teams = 1)
    {
        var kind = world.CupRounds.KindOf(cup);
        var (title, who) = teams == 1 ? (kind.TitleOf(cup), "We") : (kind.Title, $"{teams} of our teams");
        return place switch
        {
            1 => teams == 1 ? $"The {title} is ours!" : $"{who} have won the {title}!",
            2 => $"{who} are second in the {title}!",
            _ when entry.LostIn < kind.GroupRounds => $"Others go on from our group in the {title}",
            _ => $"{who} went out in the {world.CupRounds.LastOf(cup, entry)} of the {title}",
        };
    }

    static IEnumerable<string> WordsFor(int money, ChestRewardsData? won)
    {
        if (money > 0) yield return Format.Money(money);
        if (won == null) yield break;
        if (won.PccRewards.Count > 0) yield return Quantity.Of(won.PccRewards.Count, "coach card");
        if (won.JerseyReward.Count > 0) yield return Quantity.Of(won.JerseyReward.Sum(jersey => jersey.Points), "jersey point");
    }

    /// <summary>Makes computer managers write to a human manager whom they have knocked out, or who has knocked them out.</summary>
    public void Speak(CupEntry winner, CupEntry loser)
    {
        foreach (var (one, other) in winner.Clubs.Zip(loser.Clubs,
            (one, other) => (world.ManagerOf(one), world.ManagerOf(other))))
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
