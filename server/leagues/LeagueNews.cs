namespace Vantrel.Server;

/// <summary>Notifies managers of events in their leagues, in the inbox and with popups.</summary>
sealed class LeagueNews(World world)
{
    /// <summary>
    /// The maximum number of results kept in an inbox. Dozens of matches are played overnight, and their results would
    /// bury messages from friends.
    /// </summary>
    const int MaxResults = 5;

    /// <summary>
    /// Notifies managers that their league match has begun, if they might not expect it: in their first league match,
    /// or while another match of theirs is live.
    /// </summary>
    public void NotifyOfStart(ClubMatch match)
    {
        foreach (var club in match.ClubIds.Where(world.IsHumanClub).Select(id => world.Clubs[id]))
        {
            var others = world.MatchesOf(club.Id);
            bool isFirst = !others.Exists(other => other.LeagueId != 0 && other.Status == MatchStatus.Ended);
            if (isFirst || others.Exists(other => other.LeagueId == 0 && other.Status == MatchStatus.Live))
                world.Notices.Add(
                    world.ManagerOf(club.Id),
                    $"Our {(isFirst ? "first " : "")}league match has begun: we play {world.Clubs[match.OpponentOf(club.Id)].Name}!",
                    PageNames.Match,
                    match.Id,
                    urgentUntil: match.EndsAt
                );
        }
    }

    /// <summary>
    /// Notifies a manager of a result. The popup replaces one about an earlier result that hasn't been shown yet.
    /// </summary>
    public void NotifyOfResult(Club club, ClubLeague league, ClubMatch match)
    {
        if (!world.IsHumanClub(club.Id))
            return;
        var manager = world.Managers[club.ManagerId];
        string round =
            match.Round < league.Rounds
                ? RoundOf(match)
                : $"{world.Playoffs.NameOf(match)}: {world.Playoffs.MeaningFor(club, match)}";
        world.Popups.Discard(manager, PopupKind.LeagueResult);
        world.Notices.Withdraw(manager, PageNames.Match, match.Id);
        var notice = world.Notices.Add(
            manager,
            $"{MatchCards.ResultFor(club, match, world)} · {round}",
            PageNames.MatchSummary,
            match.Id
        );
        world.Popups.Add(manager, PopupKind.LeagueResult, match.Id).NoticeId = notice!.Id;
        var results = world
            .Notices.Of(manager)
            .FindAll(one =>
                one.Page == PageNames.MatchSummary && world.Matches.Find(one.PageId) is { LeagueId: not 0 }
            );
        foreach (var old in results.Skip(MaxResults))
            world.Inbox.Remove(old);
        if (match.WinnerId == club.Id)
            world.Opinions.Ask(manager);
    }

    static string RoundOf(ClubMatch match) => $"Round {match.Round + 1}";

    /// <summary>
    /// Called when the table is final. Rewords the notices about the last round, so that they also say what the final
    /// places mean.
    /// </summary>
    public void AddFinalPlaces(ClubLeague league, List<ClubMatch> lastMatches)
    {
        foreach (
            var club in league
                .Table.Select(standing => world.Clubs[standing.ClubId])
                .Where(club => world.IsHumanClub(club.Id))
        )
            if (lastMatches.Find(match => match.Has(club.Id)) is { } match)
                world.Notices.Reword(
                    world.ManagerOf(club.Id),
                    $"{MatchCards.ResultFor(club, match, world)} · {RoundOf(match)}: we {world.FinalPlaces.MeaningFor(club.Id, league)}",
                    PageNames.MatchSummary,
                    match.Id
                );
    }

    /// <summary>
    /// Called when the manager has watched a match to its end, or has read about it. Drops the popup with the result,
    /// and marks the notice as read.
    /// </summary>
    public void MarkResultSeen(Manager manager, ClubMatch match)
    {
        if (
            world.Popups.Of(manager).Find(popup => popup.Type == PopupKind.LeagueResult && popup.Value == match.Id) is
            { } unseen
        )
            world.PopupQueue.Remove(unseen);
        world.Notices.MarkRead(manager, PageNames.MatchSummary, match.Id);
    }

    /// <summary>Whether the manager hasn't seen the result of a match yet.</summary>
    public bool IsNews(Manager manager, ClubMatch match) =>
        world.Notices.UnreadOf(manager, PageNames.MatchSummary, match.Id).Count > 0;

    /// <param name="division">The division that the club has reached.</param>
    public void NotifyPromoted(Club club, int division)
    {
        string name = world.Pyramid.NameOf(division);
        string news = $"Promoted! We now play in {name}.";
        Celebrate(
            club,
            PopupKind.LeagueChange,
            news,
            $"Welcome to {name}",
            "",
            LeaguePrizes.OfAPromotion(division),
            $"Promoted to {name}",
            division
        );
    }

    public void NotifyRelegated(Club club)
    {
        string name = world.Pyramid.NameOf(world.Leagues[club.LeagueId].Division);
        string news = $"We've been relegated to {name}. Let's come back stronger!";
        Celebrate(
            club,
            PopupKind.LeagueChange,
            news,
            $"Down to {name}",
            "It was a hard season. But the clubs down there are weaker: come first or win the cup, and we go straight back up!"
        );
    }

    /// <summary>Tells a manager whose club stays in its division what to aim for in the next season.</summary>
    public void NotifyStaying(Club club)
    {
        var league = world.Leagues[club.LeagueId];
        int place = league.Table.IndexOf(league.StandingOf(club.Id)) + 1;
        bool hasCup = world.Playoffs.Winner(league) == club.Id;
        string aim =
            place > Playoffs.ClubCount ? "to be in the top four"
            : league.Division != 1 ? "to go up"
            : !hasCup ? "the cup"
            : place == 1 ? "both again"
            : "to come first, too";
        string won = hasCup ? " and won the cup" : "";
        Celebrate(
            club,
            PopupKind.LeagueChange,
            $"The season is over: we came {Ordinal.Of(place)} in {league.TitleInText}{won}. We stay in this division.",
            $"Still in {world.Pyramid.NameOf(league.Division)}",
            $"We came {Ordinal.Of(place)}{won}. Next time we want {aim}!",
            value: league.Division
        );
    }

    /// <summary>
    /// Tells a newcomer's manager that the club hasn't been promoted, but will get another chance in a new league.
    /// </summary>
    public void NotifyNotPromoted(Club club, int place)
    {
        string news = $"We came {Ordinal.Of(place)}, which wasn't enough to go up this time. A new league awaits.";
        Celebrate(club, PopupKind.LeagueChange, news, "Another try", news);
    }

    public void AnnounceLeader(ClubLeague league) =>
        Announce(league, $"{world.Clubs[league.Table[0].ClubId].Name} go top!");

    /// <summary>Posts news in the league's chat, unless only computer managers play there.</summary>
    void Announce(ClubLeague league, string news)
    {
        if (league.Table.Exists(standing => world.IsHumanClub(standing.ClubId)))
            world.Chats.Write(league.ChatBox, writer: null, news, isNews: true);
    }

    public void AnnounceCupWinner(Club club, ClubLeague league)
    {
        string cup = $"the {league.Title} cup";
        Announce(league, $"{club.Name} have won {cup}!");
        Celebrate(
            club,
            PopupKind.LeagueCupWon,
            "",
            "",
            $"The {league.Title} cup is ours!",
            LeaguePrizes.OfACup(league.Division),
            $"Won {cup}",
            league.Division
        );
    }

    /// <param name="news">The text of the notice, or empty if the notice about the match already says it.</param>
    void Celebrate(
        Club club,
        string type,
        string news,
        string title,
        string text,
        int money = 0,
        string reason = "",
        int value = 0
    )
    {
        if (money > 0)
            world.Bank.Pay(club, money, MoneyKind.League, reason);
        int reputation = money > 0 ? LeaguePrizes.Reputation : 0;
        if (world.Popups.Celebrate(club, type, title, text, money, reputation, value) is { } popup && news != "")
        {
            var manager = world.ManagerOf(club.Id);
            world.Notices.Withdraw(manager, PageNames.League);
            // popups about earlier seasons in the same division are outdated
            world
                .PopupsOf[manager.Id]
                .FindAll(old => old != popup && old is { Type: PopupKind.LeagueChange, Value: > 0, Money: 0 })
                .ForEach(world.PopupQueue.Remove);
            popup.NoticeId = world.Notices.Add(manager, news, PageNames.League)!.Id;
        }
        if (reputation > 0)
            world.Reputations.Earn(world.Managers[club.ManagerId], reputation, reason);
    }
}

sealed partial class World
{
    public LeagueNews LeagueNews => field ??= Component<LeagueNews>();
}
