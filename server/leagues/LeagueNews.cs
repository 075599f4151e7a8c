namespace Vantrel.Server;

/// <summary>Notifies managers of events in their leagues, in the inbox and with popups.</summary>
sealed class LeagueNews(World world)
{
    /// <summary>
    /// The maximum number of results kept in an inbox. While a manager is away, dozens of matches can be played,
    /// and their results would bury messages from friends.
    /// </summary>
    const int MaxResults = 5;

    /// <summary>
    /// Notifies managers that their league match has begun, if they might not expect it: in their first league match,
    /// or while another match of theirs is live.
    /// </summary>
    public void NotifyOfStart(ClubMatch match)
    {
        foreach (int clubId in match.ClubIds.Where(world.IsHumanClub))
        {
            var allMatches = world.MatchesOf(clubId);
            bool isFirst = !allMatches.Exists(other => other.IsInLeague && other.Status == MatchStatus.Ended);
            bool isPlayingElsewhere = allMatches.Exists(other => !other.IsInLeague && other.Status == MatchStatus.Live);
            if (!isFirst && !isPlayingElsewhere)
                continue;
            string opponent = world.Clubs[match.OpponentOf(clubId)].Name;
            world.Notices.Add(
                world.ManagerOf(clubId),
                $"Our {(isFirst ? "first " : "")}league match has begun: we play {opponent}!",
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
                ? NameOfRound(match)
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
        RemoveOldResults(manager);
        if (match.WinnerId == club.Id)
            world.Opinions.Ask(manager);
    }

    void RemoveOldResults(Manager manager)
    {
        var results = world
            .Notices.NoticesOf(manager)
            .FindAll(notice =>
                notice.Page == PageNames.MatchSummary && world.Matches.Find(notice.PageId) is { IsInLeague: true }
            );
        foreach (var oldResult in results.Skip(MaxResults))
            world.Inbox.Remove(oldResult);
    }

    static string NameOfRound(ClubMatch match) => $"Round {match.Round + 1}";

    /// <summary>
    /// Called when the table is final. Rewords the notices about the last round, so that they also say what the final
    /// places mean.
    /// </summary>
    public void AddFinalPlaces(ClubLeague league, List<ClubMatch> lastMatches)
    {
        foreach (var standing in league.Table.Where(standing => world.IsHumanClub(standing.ClubId)))
        {
            var club = world.Clubs[standing.ClubId];
            if (lastMatches.Find(match => match.Has(club.Id)) is not { } lastMatch)
                continue;
            string result = MatchCards.ResultFor(club, lastMatch, world);
            string meaning = world.FinalPlaces.MeaningFor(club.Id, league);
            world.Notices.Reword(
                world.ManagerOf(club.Id),
                $"{result} · {NameOfRound(lastMatch)}: we {meaning}",
                PageNames.MatchSummary,
                lastMatch.Id
            );
        }
    }

    /// <summary>
    /// Called when the manager has watched a match to its end, or has read about it. Drops the popup with the result,
    /// and marks the notice as read.
    /// </summary>
    public void MarkResultSeen(Manager manager, ClubMatch match)
    {
        var popup = world
            .Popups.DuePopupsOf(manager)
            .Find(popup => popup.Type == PopupKind.LeagueResult && popup.Value == match.Id);
        if (popup != null)
            world.PopupQueue.Remove(popup);
        world.Notices.MarkRead(manager, PageNames.MatchSummary, match.Id);
    }

    /// <summary>Whether the manager hasn't seen the result of a match yet.</summary>
    public bool IsNews(Manager manager, ClubMatch match) =>
        world.Notices.UnreadOf(manager, PageNames.MatchSummary, match.Id).Count > 0;

    /// <summary>Pays the prize for a promotion, and notifies the manager.</summary>
    /// <param name="division">The division that the club has reached.</param>
    public void RewardPromotion(Club club, int division)
    {
        string name = world.Pyramid.NameOf(division);
        string reason = $"Promoted to {name}";
        int prize = LeaguePrizes.OfAPromotion(division);
        world.Bank.Pay(club, prize, MoneyKind.League, reason);
        var popup = world.Popups.Celebrate(
            club,
            PopupKind.LeagueChange,
            $"Welcome to {name}",
            money: prize,
            reputation: LeaguePrizes.Reputation,
            value: division
        );
        AddNotice(popup, $"Promoted! We now play in {name}.");
        world.Reputations.Earn(world.ManagerOf(club.Id), LeaguePrizes.Reputation, reason);
    }

    public void NotifyRelegated(Club club)
    {
        var league = world.Leagues[club.LeagueId];
        string name = world.Pyramid.NameOf(league.Division);
        string aim = world.Pyramid.CountSharingPlaces(league) switch
        {
            1 => "reach the top four",
            2 => "come first or win the cup",
            _ => "come first",
        };
        var popup = world.Popups.Celebrate(
            club,
            PopupKind.LeagueChange,
            $"Down to {name}",
            $"It was a hard season. But the clubs down there are weaker: {aim}, and we go straight back up!"
        );
        AddNotice(popup, $"We've been relegated to {name}. Let's come back stronger!");
    }

    /// <summary>Tells a manager whose club stays in its division what to aim for in the next season.</summary>
    public void NotifyStaying(Club club)
    {
        var league = world.Leagues[club.LeagueId];
        int place = league.PlaceOf(club.Id);
        bool hasWonCup = world.Playoffs.WinnerIdOf(league) == club.Id;
        string cup = hasWonCup ? " and won the cup" : "";
        var popup = world.Popups.Celebrate(
            club,
            PopupKind.LeagueChange,
            $"Still in {world.Pyramid.NameOf(league.Division)}",
            $"We came {Ordinal.Of(place)}{cup}. Next time we want {DescribeNextAim(league, place, hasWonCup)}!",
            value: league.Division
        );
        AddNotice(
            popup,
            $"The season is over: we came {Ordinal.Of(place)} in {league.TitleInText}{cup}. We stay in this division."
        );
    }

    /// <summary>A club's aim for next season, worded to follow "we want".</summary>
    static string DescribeNextAim(ClubLeague league, int place, bool hasWonCup)
    {
        if (place > Playoffs.ClubCount)
            return "to be in the top four";
        if (league.Division > 1)
            return "to go up";
        if (!hasWonCup)
            return "the cup";
        return place == 1 ? "both again" : "to come first, too";
    }

    /// <summary>
    /// Tells a newcomer's manager that the club hasn't been promoted, but will get another chance in a new league.
    /// </summary>
    public void NotifyNotPromoted(Club club, int place)
    {
        string news = $"We came {Ordinal.Of(place)}, which wasn't enough to go up this time. A new league awaits.";
        var popup = world.Popups.Celebrate(club, PopupKind.LeagueChange, "Another try", news);
        AddNotice(popup, news);
    }

    /// <summary>Adds a notice that says the same as a popup about the end of a season.</summary>
    /// <param name="popup">Null for a computer manager, who gets no notice either.</param>
    void AddNotice(QueuedPopup? popup, string news)
    {
        if (popup == null)
            return;
        var manager = world.Managers[popup.ManagerId];
        world.Notices.Withdraw(manager, PageNames.League);
        // earlier seasons in the same division are no longer news
        world
            .PopupsOf[manager.Id]
            .FindAll(other => other != popup && IsAboutStaying(other))
            .ForEach(world.PopupQueue.Remove);
        popup.NoticeId = world.Notices.Add(manager, news, PageNames.League)!.Id;
    }

    /// <summary>
    /// Whether a popup says that the club stays in its division: those about a promotion show a prize, and all
    /// others have no value.
    /// </summary>
    static bool IsAboutStaying(QueuedPopup popup) => popup is { Type: PopupKind.LeagueChange, Value: > 0, Money: 0 };

    public void AnnounceLeader(ClubLeague league) =>
        Announce(league, $"{world.Clubs[league.Table[0].ClubId].Name} go top!");

    /// <summary>Posts news in the league's chat, unless only computer managers play there.</summary>
    void Announce(ClubLeague league, string news)
    {
        if (league.Table.Exists(standing => world.IsHumanClub(standing.ClubId)))
            world.Chats.Write(league.ChatBox, writer: null, news, isNews: true);
    }

    /// <summary>
    /// Pays the prize for the cup, and announces the winner. The manager gets no notice, as the one about the final
    /// already says it.
    /// </summary>
    public void RewardCupWinner(Club club, ClubLeague league)
    {
        string cup = $"the {league.Title} cup";
        string reason = $"Won {cup}";
        int prize = LeaguePrizes.OfACup(league.Division);
        Announce(league, $"{club.Name} have won {cup}!");
        world.Bank.Pay(club, prize, MoneyKind.League, reason);
        world.Popups.Celebrate(
            club,
            PopupKind.LeagueCupWon,
            title: "",
            $"The {league.Title} cup is ours!",
            prize,
            LeaguePrizes.Reputation,
            league.Division
        );
        world.Reputations.Earn(world.ManagerOf(club.Id), LeaguePrizes.Reputation, reason);
    }
}

sealed partial class World
{
    public LeagueNews LeagueNews => field ??= Component<LeagueNews>();
}
