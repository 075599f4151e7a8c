namespace Vantrel.Server;

/// <summary>
/// Endpoints for predicting matches of the <see cref="YouthCup"/>, and for the leaderboard of predictions.
/// </summary>
sealed class PredictionEndpoints : Endpoints
{
    /// <summary>The number of managers at the top of the leaderboard who are always shown.</summary>
    const int LeaderCount = 10;

    /// <summary>
    /// The number of managers who are shown directly above and below one who isn't among the leaders.
    /// </summary>
    const int NeighboursPerSide = 4;

    static readonly PredictionOption neither = new() { TeamId = $"{Match.NoTeam}", TeamName = "Tie" };

    public PredictionEndpoints(World world)
        : base(world)
    {
        Map(ApiHelper.GetPredictions).To(ShowPoll);
        Map(ApiHelper.SubmitPredictions).To(Submit);
        Map(ApiHelper.GetPredictionLeaderboard).To(ShowLeaderboard);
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
                MatchId = World.MatchesOfTie[tie.Id].FirstOrDefault()?.Id ?? CupCards.NoMatchId,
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
        var clubs = new[] { CreateOption(tie.HomeId), CreateOption(tie.AwayId) };
        var options = clubs.OrderBy(option => option.TeamName, StringComparer.Ordinal).ToList();
        if (World.Predictions.CanEndLevel(cup, tie))
            options.Add(neither);
        return options;
    }

    PredictionOption CreateOption(int entryId)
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

    /// <summary>Shows who predicts matches best, and the managers around this one if they rank lower.</summary>
    PredictionLeaderboardData ShowLeaderboard(Manager manager)
    {
        var board = World.Predictions.RankManagers(YouthCup.Current(World));
        int ownIndex = board.FindIndex(row => row.Manager == manager);
        var leaders = board.Take(LeaderCount).ToList();
        List<(Manager Manager, int Points)> neighbours = [];
        if (ownIndex >= LeaderCount)
        {
            int first = Math.Max(LeaderCount, ownIndex - NeighboursPerSide);
            int last = Math.Min(board.Count - 1, ownIndex + NeighboursPerSide);
            neighbours = board[first..(last + 1)];
        }
        return new()
        {
            UserRank = ownIndex + 1,
            Leaders = leaders.ConvertAll(UserOf),
            LeaderPoints = leaders.ConvertAll(row => row.Points),
            Neighbours = neighbours.ConvertAll(UserOf),
            NeighbourPoints = neighbours.ConvertAll(row => row.Points),
        };

        User UserOf((Manager Manager, int) row) => TeamCards.Create(World.Clubs[row.Manager.ClubId], World).User;
    }
}
