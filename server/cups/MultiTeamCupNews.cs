namespace Vantrel.Server;

/// <summary>
/// Notifies managers whose clubs have several teams in a cup, each in its own draw. Results that arrive together share
/// one notice and one celebration. If a club has only one team, the methods return false, and <see cref="CupNews"/>
/// notifies the manager instead.
/// </summary>
sealed class MultiTeamCupNews(World world)
{
    /// <summary>
    /// Announces how many of the club's teams start the cup or, after the group stage, which of them are still in.
    /// </summary>
    public bool TryNotifyOfDraw(Cup cup, ClubMatch match, Club club, string page, long urgentUntil)
    {
        var kind = world.CupRounds.KindOf(cup);
        if (cup.Round == 0)
            return TryNotifyTogether(match, club, page, urgentUntil, matches =>
                (News: $"We start the {kind.Title} with {matches.Count} teams", PageId: 0)
            );
        var teams = world.CupRounds.TeamsOf(cup, club);
        if (teams.Count <= 1)
            return false;
        NotifyOfTeamsLeft(kind, club, teams);
        return true;
    }

    public bool TryNotifyOfResults(Cup cup, ClubMatch match, Club club, long urgentUntil) =>
        TryNotifyTogether(match, club, PageNames.MatchSummary, urgentUntil, matches =>
            DescribeResults(cup, match.Round, club, matches)
        );

    /// <summary>Says which of a club's teams have won, and chooses the cup page to open.</summary>
    (string News, int PageId) DescribeResults(Cup cup, int round, Club club, List<ClubMatch> matches)
    {
        var kind = world.CupRounds.KindOf(cup);
        bool isGroupRound = kind.IsGroupRound(round);
        var drawsWithWin = matches.FindAll(HasWon).ConvertAll(match => world.CupRounds.CupOf(match)!);
        string winners = CupRounds.DescribeTeams(drawsWithWin, matches.Count);
        string news = $"{Format.Capitalized(winners)} won · {kind.Title}, {world.CupRounds.NameOf(cup, round)}";
        return (news, kind.PageIdOf(drawsWithWin.FirstOrDefault() ?? cup, club));

        bool HasWon(ClubMatch match) => (isGroupRound ? match.WinnerId : match.KnockoutWinnerId) == club.Id;
    }

    /// <summary>
    /// Sends one notice for all matches that the club's teams play at the same time. It replaces the previous notice.
    /// </summary>
    bool TryNotifyTogether(
        ClubMatch match,
        Club club,
        string page,
        long urgentUntil,
        Func<List<ClubMatch>, (string News, int PageId)> describe
    )
    {
        var matches = world.CupRounds.FindSimultaneousMatches(match, club);
        if (matches.Count == 1)
            return false;
        var manager = world.ManagerOf(club.Id);
        string pageOfAll = world.MatchKinds.Find<CupKind>(match.Kind).Page;
        foreach (var other in matches)
            world.Notices.Withdraw(manager, page, other.Id);
        world.Notices.Withdraw(manager, pageOfAll);
        var (news, pageId) = describe(matches);
        world.Notices.Add(manager, news, pageOfAll, pageId, urgentUntil);
        return true;
    }

    /// <summary>
    /// Announces which teams are still in the cup. Sent again whenever a team goes through or is knocked out, so that
    /// the last notice is complete.
    /// </summary>
    void NotifyOfTeamsLeft(CupKind kind, Club club, List<CupEntry> teams)
    {
        var manager = world.ManagerOf(club.Id);
        world.Notices.Withdraw(manager, kind.Page);
        // if no team is left, announce that all of them are out
        bool isAnyIn = teams.Exists(team => team.IsStillIn);
        var announced = teams.FindAll(team => team.IsStillIn == isAnyIn).ConvertAll(team => world.Cups[team.CupId]);
        string teamNames = CupRounds.DescribeTeams(announced, teams.Count);
        string news = isAnyIn
            ? $"Still in the {kind.Title}: {teamNames}."
            : $"{Format.Capitalized(teamNames)} are out of the {kind.Title}.";
        world.Notices.Add(manager, news, kind.Page, kind.PageIdOf(announced[0], club));
    }

    /// <summary>
    /// Announces that one of the club's teams has been knocked out or has won, unless there is nothing to say yet.
    /// </summary>
    /// <returns>False if the manager has to be notified as for a club with one team: because it has only one, or
    /// because no other team is being celebrated yet.</returns>
    public bool TryNotifyOfEnd(Cup cup, CupEntry entry, Club club, int place, int money, int reputation)
    {
        var kind = world.CupRounds.KindOf(cup);
        var teams = world.CupRounds.TeamsOf(cup, club);
        if (teams.Count <= 1)
            return false;
        if (place > CupNews.LastCelebratedRank)
        {
            // in the knockout rounds, the result notices already say which teams are still in
            if (kind.IsGroupRound(entry.LostIn))
                NotifyOfTeamsLeft(kind, club, teams);
            return true;
        }
        // don't celebrate a lost semi-final yet: another team can still do better
        bool hasLostSemiFinal = place == CupNews.LastCelebratedRank;
        if (hasLostSemiFinal && teams.Exists(team => team.IsStillIn))
            return true;

        var manager = world.ManagerOf(club.Id);
        world.Notices.Withdraw(manager, kind.Page);
        if (FindCelebration(manager, teams) is not { } celebration)
            return false; // the first team to be celebrated gets a popup like that of a club with one team
        world.CupNews.MarkNoticesRead(club, cup);
        AddToCelebration(celebration, entry, teams, money, reputation);
        return true;
    }

    /// <summary>
    /// The popup that celebrates one of the club's teams and that the manager hasn't seen yet, or null if there is none.
    /// </summary>
    QueuedPopup? FindCelebration(Manager manager, List<CupEntry> teams) =>
        world
            .Popups.DuePopupsOf(manager)
            .Find(popup => popup.Type == PopupKind.CupEnd && teams.Exists(team => team.Id == popup.Value));

    /// <summary>
    /// Adds a team to a celebration that the manager hasn't seen yet. The popup shows the team with the best place.
    /// </summary>
    void AddToCelebration(QueuedPopup popup, CupEntry entry, List<CupEntry> teams, int money, int reputation)
    {
        var shown = world.CupEntries[popup.Value];
        var best = PlaceOf(entry) < PlaceOf(shown) ? entry : shown;
        int place = PlaceOf(best);
        int teamsWithPlace = teams.Count(team => PlaceOf(team) == place);
        world.PopupQueue.Edit(popup).Value = best.Id;
        popup.Title = world.CupNews.DescribeRank(world.Cups[best.CupId], best, place, teamsWithPlace);
        popup.Money += money;
        popup.Reputation += reputation;

        int PlaceOf(CupEntry team) => CupRounds.FinalRankOf(world.Cups[team.CupId], team);
    }
}

sealed partial class World
{
    public MultiTeamCupNews MultiTeamCupNews => field ??= Component<MultiTeamCupNews>();
}
