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
                ($"We start the {kind.Title} with {matches.Count} teams", 0)
            );
        if (world.CupRounds.TeamsOf(cup, club) is not { Count: > 1 } teams)
            return false;
        NotifyOfTeamsLeft(kind, club, teams);
        return true;
    }

    public bool TryNotifyOfResults(Cup cup, ClubMatch match, Club club, long urgentUntil) =>
        TryNotifyTogether(match, club, PageNames.MatchSummary, urgentUntil, matches =>
        {
            var kind = world.CupRounds.KindOf(cup);
            bool isGroup = match.Round < kind.GroupRounds;
            var winners = matches
                .FindAll(one => (isGroup ? one.WinnerId : one.WinnerOfTie) == club.Id)
                .ConvertAll(one => world.CupRounds.CupOf(one)!);
            string round = $"{kind.Title}, {world.CupRounds.NameOf(cup, match.Round)}";
            string line = $"{Format.Capitalized(CupRounds.DescribeTeams(winners, matches.Count))} won · {round}";
            return (line, kind.PageIdOf(winners.FirstOrDefault() ?? cup, club));
        });

    /// <summary>
    /// Sends one notice for all matches that the club's teams play at the same time. It replaces the previous notice.
    /// </summary>
    bool TryNotifyTogether(
        ClubMatch match,
        Club club,
        string page,
        long urgentUntil,
        Func<List<ClubMatch>, (string Line, int PageId)> news
    )
    {
        var matches = world.CupRounds.SimultaneousMatches(match, club);
        if (matches.Count == 1)
            return false;
        var manager = world.ManagerOf(club.Id);
        string pageOfAll = world.MatchKinds.Find<CupKind>(match.Kind).Page;
        foreach (var other in matches)
            world.Notices.Withdraw(manager, page, other.Id);
        world.Notices.Withdraw(manager, pageOfAll);
        var (line, pageId) = news(matches);
        world.Notices.Add(manager, line, pageOfAll, pageId, urgentUntil);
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
        bool isAnyIn = teams.Exists(team => team.IsStillIn);
        var announced = teams.FindAll(team => team.IsStillIn == isAnyIn).ConvertAll(team => world.Cups[team.CupId]);
        string teamNames = CupRounds.DescribeTeams(announced, teams.Count);
        world.Notices.Add(
            manager,
            isAnyIn
                ? $"Still in the {kind.Title}: {teamNames}."
                : $"{Format.Capitalized(teamNames)} are out of the {kind.Title}.",
            kind.Page,
            kind.PageIdOf(announced[0], club)
        );
    }

    /// <summary>
    /// Announces that one of the club's teams has been knocked out or has won. Returns false if the club has only one
    /// team in the cup.
    /// </summary>
    public bool TryNotifyOfEnd(Cup cup, CupEntry entry, Club club, int place, int money, int reputation)
    {
        var kind = world.CupRounds.KindOf(cup);
        var teams = world.CupRounds.TeamsOf(cup, club);
        if (teams.Count <= 1)
            return false;
        if (place > CupNews.LastCelebratedRank)
        {
            // in the knockout rounds, the result notices already say which teams are still in
            if (entry.LostIn < kind.GroupRounds)
                NotifyOfTeamsLeft(kind, club, teams);
            return true;
        }
        // don't celebrate a lost semi-final yet: another team can still do better
        if (place == CupNews.LastCelebratedRank && teams.Exists(team => team.IsStillIn))
            return true;
        var manager = world.ManagerOf(club.Id);
        world.Notices.Withdraw(manager, kind.Page);
        if (
            world
                .Popups.Of(manager)
                .Find(popup => popup.Type == PopupKind.CupEnd && teams.Exists(team => team.Id == popup.Value))
            is not { } waiting
        )
            return false;
        world.CupNews.MarkNoticesRead(club, cup);
        AddToCelebration(waiting, entry, teams, money, reputation);
        return true;
    }

    /// <summary>
    /// Adds a team to a celebration that the manager hasn't seen yet. The popup shows the team with the best place.
    /// </summary>
    void AddToCelebration(QueuedPopup popup, CupEntry entry, List<CupEntry> teams, int money, int reputation)
    {
        var best = PlaceOf(entry) < PlaceOf(world.CupEntries[popup.Value]) ? entry : world.CupEntries[popup.Value];
        int place = PlaceOf(best);
        world.PopupQueue.Edit(popup).Value = best.Id;
        popup.Title = world.CupNews.DescribeRank(
            world.Cups[best.CupId],
            best,
            place,
            teams.Count(team => PlaceOf(team) == place)
        );
        popup.Money += money;
        popup.Reputation += reputation;

        int PlaceOf(CupEntry team) => CupRounds.FinalRankOf(world.Cups[team.CupId], team);
    }
}

sealed partial class World
{
    public MultiTeamCupNews MultiTeamCupNews => field ??= Component<MultiTeamCupNews>();
}
