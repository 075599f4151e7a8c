namespace Vantrel.Server;

/// <summary>Tells managers what the leagues bring, once: in their inbox, and as popups wherever they are.</summary>
sealed class LeagueNews(World world)
{
    /// <summary>Results in the inbox. A night brings dozens, and what a friend has written isn't to be looked for behind them.</summary>
    const int MostResults = 5;

    /// <summary>
    /// A new manager is called to his first league match, wherever he is: he doesn't know yet how soon they begin. And so is whoever has another match on.
    /// </summary>
    public void Call(LeagueMatch match)
    {
        foreach (var club in match.ClubIds.Where(world.IsManaged).Select(id => world.Clubs[id]))
        {
            var others = world.MatchesOf(club.Id);
            bool isFirst = !others.Exists(other => other.LeagueId != 0 && other.Status == MatchStatus.Ended);
            if (isFirst || others.Exists(other => other.LeagueId == 0 && other.Status == MatchStatus.Live))
                world.Notices.Tell(world.ManagerOf(club.Id),
                    $"Our {(isFirst ? "first " : "")}league match has begun, against {world.Clubs[match.OpponentOf(club.Id)].Name}!",
                    PageNames.Match, match.Id, urgentUntil: match.EndsAt);
        }
    }

    /// <summary>Only the latest result waits to be seen.</summary>
    public void TellResult(Club club, ClubLeague league, LeagueMatch match)
    {
        if (!world.IsManaged(club.Id)) return;
        var manager = world.Managers[club.ManagerId];
        string round = match.Round < league.Rounds ? RoundOf(match) : $"{world.Playoffs.NameOf(match)}: {world.Playoffs.MeaningFor(club, match)}";
        world.Popups.Skip(manager, NewsKind.LeagueResult);
        world.Notices.TakeBack(manager, PageNames.Match, match.Id);
        var notice = world.Notices.Tell(manager, $"{MatchCards.ResultFor(club, match, world)} · {round}", PageNames.MatchSummary, match.Id);
        world.Popups.Add(manager, NewsKind.LeagueResult, match.Id).NoticeId = notice!.Id;
        var results = world.Notices.Of(manager).FindAll(one => one.Page == PageNames.MatchSummary && world.Matches.Find(one.PageId) is { LeagueId: not 0 });
        foreach (var old in results.Skip(MostResults)) world.Inbox.Remove(old);
        if (match.WinnerId == club.Id) world.Opinions.Ask(manager);
    }

    static string RoundOf(LeagueMatch match) => $"Round {match.Round + 1}";

    /// <summary>The table is final, and what has been told of its last matches says now what they mean.</summary>
    public void TellPlaces(ClubLeague league, List<LeagueMatch> last)
    {
        foreach (var club in league.Table.Select(standing => world.Clubs[standing.ClubId]).Where(club => world.IsManaged(club.Id)))
            if (last.Find(match => match.Has(club.Id)) is { } match)
                world.Notices.Reword(world.ManagerOf(club.Id),
                    $"{MatchCards.ResultFor(club, match, world)} · {RoundOf(match)}: we {world.FinalPlaces.MeaningFor(club.Id, league)}",
                    PageNames.MatchSummary, match.Id);
    }

    /// <summary>He has watched the match to its end, or has read about it: nobody tells him its result again.</summary>
    public void HasSeenResult(Manager manager, LeagueMatch match)
    {
        if (world.Popups.Of(manager).Find(popup => popup.Type == NewsKind.LeagueResult && popup.Value == match.Id) is { } told) world.PopupQueue.Remove(told);
        world.Notices.See(manager, PageNames.MatchSummary, match.Id);
    }

    /// <summary>He hasn't seen how it ended.</summary>
    public bool IsNews(Manager manager, LeagueMatch match) => world.Notices.UnreadOf(manager, PageNames.MatchSummary, match.Id).Count > 0;

    /// <param name="division">The one that it has reached.</param>
    public void Promoted(Club club, int division)
    {
        string name = world.Pyramid.NameOf(division);
        string news = $"Promoted! We play in {name} from now on.";
        Celebrate(club, NewsKind.LeagueMove, news, $"Welcome to {name}", "", Prizes.OfAPromotion(division), $"Promoted to {name}", division);
    }

    public void Relegated(Club club)
    {
        string name = world.Pyramid.NameOf(world.Leagues[club.LeagueId].Division);
        string news = $"We have been relegated to {name}. Let's come back stronger!";
        Celebrate(club, NewsKind.LeagueMove, news, $"Down to {name}",
            "This season was a hard one. But the clubs are weaker there: come first or win the cup, and we go straight back up!");
    }

    /// <summary>The club neither goes up nor down when a season is over: he hears what there is to win next time.</summary>
    public void Stays(Club club)
    {
        var league = world.Leagues[club.LeagueId];
        int place = league.Table.IndexOf(league.StandingOf(club.Id)) + 1;
        bool hasCup = world.Playoffs.Winner(league) == club.Id;
        string aim = place > Playoffs.Clubs ? "to be among the first four" : league.Division != 1 ? "to go up"
            : !hasCup ? "the cup" : place == 1 ? "both again" : "to come first, too", won = hasCup ? " and won the cup" : "";
        Celebrate(club, NewsKind.LeagueMove, $"The season is over: we came {Ordinal.Of(place)} in {league.Called}{won}, and play there again.",
            $"Still in {world.Pyramid.NameOf(league.Division)}", $"We came {Ordinal.Of(place)}{won}. Next time we want {aim}!", value: league.Division);
    }

    /// <summary>A newcomer who tries again.</summary>
    public void Stayed(Club club, int place)
    {
        string news = $"We came in {Ordinal.Of(place)}, which wasn't enough to go up this time. A new league is waiting for us.";
        Celebrate(club, NewsKind.LeagueMove, news, "Another try", news);
    }

    /// <summary>Another club is the first of the table.</summary>
    public void TellLead(ClubLeague league) => Announce(league, $"{world.Clubs[league.Table[0].ClubId].Name} go top!");

    /// <summary>All read it in their chat, where there is somebody who does.</summary>
    void Announce(ClubLeague league, string news)
    {
        if (league.Table.Exists(standing => world.IsManaged(standing.ClubId))) world.Chats.Write(league.ChatBox, writer: null, news, isNews: true);
    }

    public void WonCup(Club club, ClubLeague league)
    {
        string cup = $"the cup of {league.Called}";
        Announce(league, $"{club.Name} have won {cup}!");
        Celebrate(club, NewsKind.LeagueCup, "", "", $"The cup of {league.Called} is ours!", Prizes.OfACup(league.Division), $"Won {cup}", league.Division);
    }

    /// <param name="news">As it stands in the inbox; empty: the result of the match has told it there.</param>
    void Celebrate(Club club, string type, string news, string title, string text, int money = 0, string reason = "", int value = 0)
    {
        if (money > 0) world.Bank.Pay(club, money, MoneyKind.League, reason);
        int reputation = money > 0 ? Prizes.Reputation : 0;
        if (world.Popups.Celebrate(club, type, title, text, money, reputation, value) is { } popup && news != "")
        {
            var manager = world.ManagerOf(club.Id);
            world.Notices.TakeBack(manager, PageNames.League);
            // where he stayed is old after another season
            world.PopupsOf[manager.Id].FindAll(old => old != popup && old is { Type: NewsKind.LeagueMove, Value: > 0, Money: 0 })
                .ForEach(world.PopupQueue.Remove);
            popup.NoticeId = world.Notices.Tell(manager, news, PageNames.League)!.Id;
        }
        if (reputation > 0) world.Reputations.Earn(world.Managers[club.ManagerId], reputation, reason);
    }
}

sealed partial class World
{
    public LeagueNews LeagueNews => field ??= Part<LeagueNews>();
}
