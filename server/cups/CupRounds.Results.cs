namespace Vantrel.Server;

/// <summary>Records the results of cup matches, and decides who goes through to the next round.</summary>
sealed partial class CupRounds
{
    /// <summary>
    /// The number of ties in the semi-finals. Opponents write to each other after these, because their remarks are about
    /// the next round, too.
    /// </summary>
    const int SemiFinals = 2;

    /// <summary>Counts a match that has ended or has been called off.</summary>
    public void RecordResult(ClubMatch match)
    {
        if (world.CupTies.Find(match.TieId) is not { MatchesLeft: > 0 } tie)
            return;
        world.CupTies.Edit(tie).MatchesLeft--;
        var cup = world.Cups[tie.CupId];
        // a match that ends level counts as a win for the home side in a knockout, and for neither side in a group
        bool countsAsWin = match.WinnerId != Match.NoTeam || KindOf(cup).IsLevelKnockout(match);
        if (countsAsWin && match.KnockoutWinnerId == match.HomeId)
            tie.HomeWins++;
        else if (countsAsWin)
            tie.AwayWins++;

        if (tie.MatchesLeft > 0)
            return;
        world.Cups.Edit(cup).OpenTies--;
        bool isRoundOver = cup.OpenTies == 0;
        if (isRoundOver)
            cup.NextAt = world.Now;
    }

    /// <summary>Finishes a round when all of its ties are decided.</summary>
    void Settle(Cup cup)
    {
        var kind = KindOf(cup);
        foreach (var tie in world.TiesIn[(cup.Id, cup.Round)])
            kind.OnTieCompleted(cup, tie);

        var losers = SettleRound(cup, kind);
        foreach (var loser in losers)
            world.CupEntries.Edit(loser).LostIn = cup.Round;
        cup.Round++;

        var remaining = world.EntriesIn[cup.Id].FindAll(entry => entry.IsStillIn);
        int placeOfLosers = remaining.Count + 1;
        if (cup.IsOver)
            RecordFinalists(cup, winner: remaining[0], runnerUp: losers[0]);
        foreach (var loser in losers)
            kind.Reward(cup, loser, placeOfLosers);
        if (cup.IsOver)
            kind.Reward(cup, remaining[0], place: 1);
        world.SmallTalk.Discuss(cup);
    }

    /// <summary>
    /// Gives the winners of a round their places in the next one, and returns the losers. Nobody is knocked out before
    /// the last group match.
    /// </summary>
    List<CupEntry> SettleRound(Cup cup, CupKind kind)
    {
        if (!kind.IsGroupRound(cup.Round))
            return SettleKnockouts(cup);
        bool isLastGroupRound = cup.Round == kind.GroupRounds - 1;
        return isLastGroupRound ? SettleGroups(cup, kind) : [];
    }

    void RecordFinalists(Cup cup, CupEntry winner, CupEntry runnerUp)
    {
        cup.WinnerId = winner.SideId;
        cup.RunnerUpId = runnerUp.SideId;
        cup.WinnerDivision = DivisionOf(winner.ClubId);
        cup.RunnerUpDivision = DivisionOf(runnerUp.ClubId);
        RecordTrophy(cup, winner, place: 1);
        RecordTrophy(cup, runnerUp, place: 2);
    }

    void RecordTrophy(Cup cup, CupEntry entry, int place)
    {
        var kind = KindOf(cup);
        string trophy = kind.TrophyOf(cup, place);
        if (trophy == "")
            return;
        foreach (int clubId in entry.ClubIds)
            world.ClubRecords.RecordCup(world.Clubs[clubId], kind.TitleOf(cup), place, trophy);
    }

    /// <summary>The division of a club, or 0 if it is in no league.</summary>
    int DivisionOf(int clubId)
    {
        var club = world.Clubs.Find(clubId);
        var league = club == null ? null : world.Leagues.Find(club.LeagueId);
        return league?.Division ?? 0;
    }

    List<CupEntry> SettleKnockouts(Cup cup)
    {
        var ties = world.TiesIn[(cup.Id, cup.Round)];
        foreach (var tie in ties)
        {
            var winner = world.CupEntries[tie.WinnerId];
            var loser = world.CupEntries[tie.LoserId];
            world.CupEntries.Edit(winner).Place = tie.Number;
            if (ties.Count == SemiFinals)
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
        var groups = GroupsOf(cup);
        foreach (var (number, group) in groups.Index())
        foreach (var (rank, entry) in group.Take(kind.WinnersPerGroup).Index())
            world.CupEntries.Edit(entry).Place =
                kind.WinnersPerGroup == 1 ? number : PlaceInKnockouts(number, rank, groups.Count);
        return [.. groups.SelectMany(group => group.Skip(kind.WinnersPerGroup))];
    }

    /// <summary>The place of a club in the first knockout round, if two from each group go through.</summary>
    /// <param name="rank">0 for the winner of the group, 1 for the runner-up.</param>
    static int PlaceInKnockouts(int group, int rank, int groupCount)
    {
        // the first half of the draw has the winners of the even groups and the runners-up of the odd ones
        bool isInFirstHalf = group % 2 == rank;
        int startOfHalf = isInFirstHalf ? 0 : groupCount;
        int startOfPair = group / 2 * 2;
        return startOfHalf + startOfPair + rank;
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
