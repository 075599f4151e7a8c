namespace Vantrel.Server;

/// <summary>
/// Endpoints for predicting matches of the <see cref="YouthCup"/>, and for the leaderboard of predictions.
/// </summary>
sealed class PredictionEndpoints : Endpoints
{
    const int Leaders = 10;
    const int Around = 4;

    static readonly PredictionOption neither = new() { TeamId = $"{Match.NoTeam}", TeamName = "Tie" };

    public PredictionEndpoints(World world)
        : base(world)
    {
        Map(ApiHelper.GetPredictions).To(ShowPoll);
        Map(ApiHelper.SubmitPredictions).To(Submit);
        Map(ApiHelper.GetPredictionLeaderboard).To(ShowBoard);
    }

    /// <summary>Returns the poll about the next day's matches. Each day has its own poll.</summary>
    PredictionsData ShowPoll(Manager manager)
    {
        var cup = YouthCup.Current(World);
        var ties = World.Predictions.PredictableTiesFor(manager, cup);
        if (ties.Count == 0)
            throw new Refusal(Refusals.NoPoll);
        var tips = World.Predictions.SheetOf(manager, cup)?.Predictions ?? [];
        int timeLeft = World.Clock.SecondsTo(ties.Min(tie => tie.StartsAt));
        return new()
        {
            ActivePollId = PollOf(cup),
            DeadlineText = $"the first ball, in {Quantity.OfWait(timeLeft)}",
            TimeLeft = timeLeft,
            Questions = ties.ConvertAll(tie => new PredictionQuestion
            {
                Id = tie.Id,
                MatchId = World.MatchesOfTie[tie.Id] is [var match, ..] ? match.Id : -1,
                MatchTitle = TitleOf(cup, tie),
                Options = OptionsOf(cup, tie),
                SubmittedAnswer = $"{tips.Find(tip => tip.TieId == tie.Id)?.WinnerId}",
            }),
        };
    }

    /// <summary>A day's poll has the ID of the first tie in the current round.</summary>
    int PollOf(Cup cup) => World.TiesIn[(cup.Id, cup.Round)].Select(tie => tie.Id).FirstOrDefault();

    string TitleOf(Cup cup, CupTie tie) =>
        World.Predictions.CanEndLevel(cup, tie)
            ? $"Group {World.CupEntries[tie.HomeId].Group + 1}"
            : Format.Capitalized(World.CupRounds.NameOf(cup, tie.Round));

    /// <summary>
    /// The answers that a manager can choose from. Clubs are sorted by name, because the away side is always the
    /// stronger one, and the order mustn't give that away.
    /// </summary>
    List<PredictionOption> OptionsOf(Cup cup, CupTie tie)
    {
        List<PredictionOption> sides =
        [
            .. new[] { Option(tie.HomeId), Option(tie.AwayId) }.OrderBy(side => side.TeamName, StringComparer.Ordinal),
        ];
        return World.Predictions.CanEndLevel(cup, tie) ? [.. sides, neither] : sides;
    }

    PredictionOption Option(int entryId)
    {
        var club = World.Clubs[World.CupEntries[entryId].ClubId];
        return new()
        {
            TeamId = $"{club.Id}",
            TeamName = club.Name,
            TeamLogoUrl = club.Logo,
        };
    }

    SaveLineupResponse Submit(Manager manager, int pollId, Dictionary<int, int> answers)
    {
        var cup = YouthCup.Current(World);
        if (pollId != PollOf(cup))
            throw new Refusal("These matches have begun. You can predict the next ones!");
        World.Predictions.Submit(manager, cup, answers);
        return new() { Message = "Your tips are in. Good luck!" };
    }

    PredictionLeaderboardData ShowBoard(Manager manager)
    {
        var board = World.Predictions.Leaderboard(YouthCup.Current(World));
        int rank = board.FindIndex(one => one.Manager == manager) + 1;
        var close =
            rank <= Leaders ? [] : board[Math.Max(Leaders, rank - 1 - Around)..Math.Min(board.Count, rank + Around)];
        var leaders = board.Take(Leaders).ToList();
        return new()
        {
            UserRank = rank,
            Leaders = leaders.ConvertAll(UserOf),
            LeaderPoints = leaders.ConvertAll(one => one.Points),
            Neighbours = close.ConvertAll(UserOf),
            NeighbourPoints = close.ConvertAll(one => one.Points),
        };

        User UserOf((Manager Manager, int) one) => TeamCards.Create(World.Clubs[one.Manager.ClubId], World).User;
    }
}
