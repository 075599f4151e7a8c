namespace Vantrel.Server;

/// <summary>Records the results of cup matches, and decides who goes through to the next round.</summary>
sealed partial class CupRounds
{
    /// <summary>
    /// Opponents write to each other after rounds with at most this many ties: the semi-finals and the final.
    /// </summary>
    const int MaxTiesWithRemarks = 2;

    /// <summary>Counts a match that has ended or has been called off.</summary>
    public void RecordResult(ClubMatch match)
    {
        if (world.CupTies.Find(match.TieId) is not { MatchesLeft: > 0 } tie)
            return;
        world.CupTies.Edit(tie).MatchesLeft--;
        var cup = world.Cups[tie.CupId];
        // a match that ends level counts as a win for the home side in a knockout, and for neither side in a group
        if (match.WinnerId != Match.NoTeam || KindOf(cup).LacksWinner(match))
        {
            if (match.WinnerOfTie == match.HomeId)
                tie.HomeWins++;
            else
                tie.AwayWins++;
        }
        if (tie.MatchesLeft > 0)
            return;
        world.Cups.Edit(cup);
        if (--cup.OpenTies == 0)
            cup.NextAt = world.Now;
    }

    /// <summary>Finishes a round when all of its ties are decided.</summary>
    void Settle(Cup cup)
    {
        var kind = KindOf(cup);
        foreach (var tie in world.TiesIn[(cup.Id, cup.Round)])
            kind.OnTieCompleted(cup, tie);
        var losers =
            cup.Round >= kind.GroupRounds ? SettleKnockouts(cup)
            : cup.Round == kind.GroupRounds - 1 ? SettleGroups(cup, kind)
            : [];
        foreach (var loser in losers)
            world.CupEntries.Edit(loser).LostIn = cup.Round;
        cup.Round++;
        var left = world.EntriesIn[cup.Id].FindAll(entry => entry.IsStillIn);
        if (cup.IsOver)
        {
            cup.WinnerId = left[0].SideId;
            cup.RunnerUpId = losers[0].SideId;
            cup.WinnerDivision = DivisionOf(left[0].ClubId);
            cup.RunnerUpDivision = DivisionOf(losers[0].ClubId);
            foreach (var (place, entry) in new[] { (1, left[0]), (2, losers[0]) })
                if (kind.TrophyOf(cup, place) is not "" and var trophy)
                    foreach (int clubId in entry.ClubIds)
                        world.ClubRecords.RecordCup(world.Clubs[clubId], kind.TitleOf(cup), place, trophy);
        }
        foreach (var loser in losers)
            kind.Reward(cup, loser, left.Count + 1);
        if (cup.IsOver)
            kind.Reward(cup, left[0], 1);
        world.SmallTalk.Discuss(cup);
    }

    int DivisionOf(int clubId) =>
        world.Clubs.Find(clubId) is { } club ? world.Leagues.Find(club.LeagueId)?.Division ?? 0 : 0;

    List<CupEntry> SettleKnockouts(Cup cup)
    {
        var ties = world.TiesIn[(cup.Id, cup.Round)];
        foreach (var tie in ties)
        {
            var winner = world.CupEntries[tie.WinnerId];
            var loser = world.CupEntries[tie.LoserId];
            world.CupEntries.Edit(winner).Place = tie.Number;
            if (ties.Count <= MaxTiesWithRemarks)
                world.CupNews.SendRemarks(winner, loser);
        }
        return ties.ConvertAll(tie => world.CupEntries[tie.LoserId]);
    }

    /// <summary>
    /// Draws the first knockout round, and returns the clubs that were knocked out in the groups. The winner of each
    /// group meets the runner-up of the neighbouring one, and two clubs from the same group can't meet again before the
    /// final.
    /// </summary>
    List<CupEntry> SettleGroups(Cup cup, CupKind kind)
    {
        var losers = new List<CupEntry>();
        var groups = GroupsOf(cup);
        foreach (var (number, group) in groups.Index())
        foreach (var (place, entry) in group.Index())
            if (place >= kind.WinnersPerGroup)
                losers.Add(entry);
            else if (kind.WinnersPerGroup == 1)
                world.CupEntries.Edit(entry).Place = number;
            else
                world.CupEntries.Edit(entry).Place = (number % 2 == place ? 0 : groups.Count) + number / 2 * 2 + place;
        return losers;
    }

    /// <summary>The groups of a cup, each in the order of its table.</summary>
    public List<List<CupEntry>> GroupsOf(Cup cup) =>
        [
            .. world
                .EntriesIn[cup.Id]
                .Where(entry => entry.Standing != null)
                .GroupBy(entry => entry.Group)
                .OrderBy(group => group.Key)
                .Select(group => Standing.InOrder(group, entry => entry.Standing!)),
        ];
}
