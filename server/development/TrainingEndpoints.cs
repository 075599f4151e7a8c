namespace Vantrel.Server;

sealed class TrainingEndpoints : Endpoints
{
    /// <summary>
    /// The number of matches, not counting the next one, for which members can schedule players' training.
    /// </summary>
    const int PlannableMatches = 4;

    public TrainingEndpoints(World world)
        : base(world)
    {
        Map((int matchId, int playerId) => ApiHelper.GetMatchTraining(matchId, playerId)).To(Show);
        Map(ApiHelper.GetPlayersToTrain).To(ShowPlayersToTrain);
        Map(ApiHelper.GetPlayersToSchedule).To(ShowPlayersToSchedule);
        Map(ApiHelper.TrainForMatch).To(Train);
        Map(ApiHelper.GetPlayersForFirstTraining)
            .To(manager => ShowPlayers(manager, FocusArea.Initial.Id, match: null, World.Now));
        Map(ApiHelper.SubmitFirstTraining).To(TrainFirst);
        Map(ApiHelper.ScheduleTraining).To(Schedule);
    }

    /// <summary>The next league matches of the manager's club, the earliest first.</summary>
    List<ClubMatch> NextMatchesOf(Manager manager) =>
        [.. World.MatchesAheadOf(manager.ClubId).Where(match => match.IsInLeague).Take(1 + PlannableMatches)];

    /// <exception cref="Refusal">The match has begun, or can't be prepared for yet.</exception>
    ClubMatch RequireMatch(Manager manager, int id)
    {
        var nextMatches = NextMatchesOf(manager);
        // some pages ask for the next match by the ID 0
        if (id <= 0 && nextMatches.Count > 0)
            return nextMatches[0];
        if (nextMatches.Find(match => match.Id == id) is { } found)
            return found;
        throw new Refusal(
            nextMatches.Count > 0 ? "This match has begun. Train for the next one!" : WhyNoMatch(ClubOf(manager))
        );
    }

    ClubMatch RequireNextMatch(Manager manager) => RequireMatch(manager, id: 0);

    /// <summary>
    /// The reason why a club has no league match ahead. If it is playing one before the final, that match is in the
    /// playoffs, whose later matches depend on the results.
    /// </summary>
    string WhyNoMatch(Club club)
    {
        if (World.Leagues.Find(club.LeagueId) is not { } league)
            return "Your club isn't in a league yet.";
        int finalRound = league.AllRounds - 1;
        bool isPlayingBeforeFinal = World
            .MatchesOf(club.Id)
            .Exists(match =>
                match.Status == MatchStatus.Live && match.LeagueId == league.Id && match.Round < finalRound
            );
        if (isPlayingBeforeFinal)
            return "If we go through, you can train for the next match once this one is over.";
        return World.Playoffs.FinalistIdOf(league) == club.Id
            ? "We're in the final! You can train for it once we know our opponent."
            : "There's no match to train for until next season.";
    }

    /// <param name="playerId">The player whom the manager wants to train, or 0 for none in particular.</param>
    TeamTrainingPage Show(Manager manager, int matchId, int playerId)
    {
        var nextMatches = NextMatchesOf(manager);
        if (World.Trainings.HasNeverTrained(manager))
            return ShowFirst(nextMatches.FirstOrDefault(), manager);
        bool canPlan = World.IsMember(manager);
        // a page that was left open may ask for a match that has begun, or that the manager can't plan for any more
        // because their membership has ended
        var requestedMatch = canPlan ? nextMatches.Find(match => match.Id == matchId) : null;
        var match = requestedMatch ?? RequireNextMatch(manager);
        int level = Reputations.LevelOf(manager);
        return new()
        {
            TrainingTypes = [.. FocusArea.All.Select(focus => focus.CreateCard(level))],
            MatchOptions = canPlan ? nextMatches.ConvertAll(CreateOption) : [],
            TrainableMatch = ShowTraining(manager, match, isLater: match != nextMatches[0], playerId),
        };

        NamedId CreateOption(ClubMatch match) =>
            new()
            {
                Id = match.Id,
                Name = $"{NameOfOpponent(manager, match)}, in {Quantity.OfWait(World.Clock.SecondsTo(match.StartsAt))}",
            };
    }

    string NameOfOpponent(Manager manager, ClubMatch match) => World.Clubs[match.OpponentOf(manager.ClubId)].Name;

    /// <param name="isLater">Whether another match comes first.</param>
    TrainableMatchData ShowTraining(Manager manager, ClubMatch match, bool isLater, int playerId)
    {
        var training = World.Trainings.TrainingFor(manager.ClubId, match.Id);
        var trained = World.Trainings.TrainedPlayersIn(training);
        var scheduled = World.Trainings.FindWaitingPlayers(manager.ClubId, match.Id);
        bool hasPlayers = trained.Count > 0 || scheduled.Count > 0;
        bool canChangeFocus = trained.Count == 0;
        var focus =
            training != null && hasPlayers
                ? FocusArea.Find(training.FocusId)!
                : ProposeFocus(manager, match.StartsAt, playerId);
        bool isFull = training != null && World.Trainings.IsFull(training, focus);
        return new()
        {
            MatchId = match.Id,
            IsQualifierLeagueMatch = World.Leagues[match.LeagueId].IsOfNewcomers,
            OpponentTeamName = NameOfOpponent(manager, match),
            TimerCaption = DescribeTimer(isFull, trainsBeforeMatch: isLater || scheduled.Count > 0),
            SecondsUntilMatch = World.Clock.SecondsTo(match.StartsAt),
            FocusDeadlineText = canChangeFocus ? "Focus locks once somebody trains" : "Focus is set for this match",
            CanChangeTrainingFocus = canChangeFocus,
            IsLaterMatch = isLater,
            CurrentTrainingType = focus.CreateCard(Reputations.LevelOf(manager)),
            ScheduledTrainings = scheduled.ConvertAll(player => ShowScheduled(manager, player, focus)),
            CompletedTrainings = trained.ConvertAll(player => ShowCompleted(manager, player)),
        };
    }

    static string DescribeTimer(bool isFull, bool trainsBeforeMatch)
    {
        if (isFull)
            return TrainableMatchData.Complete;
        return trainsBeforeMatch ? "They train before the match, in" : "Training is open for";
    }

    ScheduledTraining ShowScheduled(Manager manager, PlayerToTrain scheduled, FocusArea focus) =>
        new()
        {
            Player = World.CardFor(manager, World.Cricketers[scheduled.PlayerId]),
            TrainingTypeId = scheduled.Code,
            TrainingTypeName = focus.ForPlayer(scheduled.Code).Name,
        };

    CompletedTraining ShowCompleted(Manager manager, TrainedPlayer trained)
    {
        var player = World.Cricketers[trained.PlayerId];
        return new()
        {
            Player = World.CardFor(manager, player),
            TrainingTypeName = trained.Focus,
            SkillIndexIncrease = trained.Increase,
            Skills = new()
            {
                Effect = CreateEffect(player, skill => trained.Gains.GetValueOrDefault(skill.Key), isDone: true),
            },
        };
    }

    /// <summary>
    /// The focus that is proposed until the manager chooses one: the one from which the players who matter most to the
    /// team would gain the most. Tired players gain less, so it is one for bowlers while the batsmen need rest. If the
    /// manager wants to train a certain player, it is the one for his role.
    /// </summary>
    FocusArea ProposeFocus(Manager manager, long at, int playerId)
    {
        var players = World.PlayersOf(ClubOf(manager));
        var focuses = new[] { TrainingCodes.Batting, TrainingCodes.BowlingSeam, TrainingCodes.BowlingSpin }
            .Select(id => FocusArea.Find(id)!)
            .ToList();
        if (players.Find(player => player.Id == playerId) is { } wantedPlayer)
            return focuses.First(focus => FitsRole(focus, wantedPlayer));
        return focuses.MaxBy(SumGains)!;

        int SumGains(FocusArea focus) =>
            players
                .Where(player => FitsRole(focus, player))
                .OrderBy(HelpsTeamLess)
                .ThenByDescending(player => BenefitOf(player, focus, at))
                .Take(focus.MaxPlayers)
                .Sum(player => World.Trainings.ExpectedGains(player, focus, at).Sum(part => part.Gain));
    }

    /// <summary>Whether a focus is for bowlers of the player's kind if he is a bowler, or else for batsmen.</summary>
    static bool FitsRole(FocusArea focus, Cricketer player)
    {
        bool isBowler = Ratings.Bowling(player) > Ratings.Batting(player);
        return focus.IsBowling == isBowler && focus.Suits(player);
    }

    /// <summary>The page for a manager's first training, in which they train one batsman to see how it works.</summary>
    /// <param name="next">The next match, or null if there is none yet.</param>
    TeamTrainingPage ShowFirst(ClubMatch? next, Manager manager)
    {
        var match = new TrainableMatchData
        {
            MatchId = Trainings.NoMatch,
            CanChangeTrainingFocus = true,
            CurrentTrainingType = new()
            {
                Id = FocusArea.Initial.Id,
                Name = FocusArea.Initial.Name,
                IsAllowed = true,
                MaxPlayersAllowed = 1,
            },
        };
        if (next != null)
        {
            match.MatchId = next.Id;
            match.OpponentTeamName = NameOfOpponent(manager, next);
            match.TimerCaption = "Training is open for";
            match.SecondsUntilMatch = World.Clock.SecondsTo(next.StartsAt);
        }
        return new()
        {
            IsFirstTraining = true,
            TrainingTypes =
            [
                .. FocusArea.All.Select(focus => new TrainingType
                {
                    Id = focus.Id,
                    Name = focus.Name,
                    MaxPlayersAllowed = focus.MaxPlayers,
                    IsAllowed = focus == FocusArea.Initial,
                    WhyNotAllowed = focus == FocusArea.Initial ? "" : "Let's start with batting!",
                }),
            ],
            TrainableMatch = match,
        };
    }

    PlayersEligibleForTrainingData ShowPlayersToTrain(Manager manager, int matchId, int focusId) =>
        ShowPlayers(manager, focusId, RequireMatch(manager, matchId), World.Now);

    PlayersEligibleForTrainingData ShowPlayersToSchedule(Manager manager, int focusId, int matchId)
    {
        var match = NextMatchesOf(manager).Find(match => match.Id == matchId);
        return ShowPlayers(manager, focusId, match: null, match?.StartsAt ?? World.Now);
    }

    /// <summary>
    /// Lists the players who suit a focus, those who benefit most first, and those who can't train it, with the reason.
    /// </summary>
    /// <param name="match">The match for which the players train now, or null if they are scheduled for a later one.
    /// Players who have already trained for the match are left out.</param>
    /// <param name="at">The world time at which the players will train.</param>
    PlayersEligibleForTrainingData ShowPlayers(Manager manager, int focusId, ClubMatch? match, long at)
    {
        var focus = FindFocus(manager, focusId);
        var training = match == null ? null : World.Trainings.TrainingFor(manager.ClubId, match.Id);
        var trainedIds = World.Trainings.TrainedPlayersIn(training).ConvertAll(trained => trained.PlayerId);
        bool isFocusSet = trainedIds.Count > 0;
        var players = World.PlayersOf(ClubOf(manager)).FindAll(player => !trainedIds.Contains(player.Id));
        var suited = players
            .Where(focus.Suits)
            .OrderByDescending(focus.IsUsefulFor)
            .ThenBy(player => match != null && Trainings.IsTired(player, at))
            .ThenBy(HelpsTeamLess)
            .ThenByDescending(player => BenefitOf(player, focus, at));
        var unsuited = players.Where(player => !focus.Suits(player));
        return new()
        {
            Players = [.. suited.Select(CreateCard)],
            IneligiblePlayers = [.. unsuited.Select(CreateIneligibleCard)],
        };

        Player CreateCard(Cricketer player)
        {
            var card = World.CardFor(manager, player);
            card.TrainingEffect = DescribeGains(player, focus, at);
            return card;
        }

        Player CreateIneligibleCard(Cricketer player)
        {
            var card = CreateCard(player);
            card.TrainingIneligibleReason = WhyUnsuited(player, isFocusSet);
            card.ShowInIneligibleList = true;
            return card;
        }
    }

    /// <summary>
    /// Whether the team gains little from training a player: one on loan takes what he learns with him, and one at the
    /// academy misses the match.
    /// </summary>
    static bool HelpsTeamLess(Cricketer player) => player.Loan != null || player.StudiesUntil > 0;

    /// <summary>
    /// Estimates how much a training session helps the team. It helps most if the player is good at the skill, and
    /// still improves quickly.
    /// </summary>
    double BenefitOf(Cricketer player, FocusArea focus, long at)
    {
        var (skill, gain) = World.Trainings.ExpectedGains(player, focus, at).First();
        return (double)gain * skill.PointsOf(player) * skill.PointsOf(player);
    }

    /// <param name="isFocusSet">Whether the focus has already been chosen. If so, no other focus is recommended.</param>
    static string WhyUnsuited(Cricketer player, bool isFocusSet)
    {
        string bowlingKind = BowlingStyles.KindOf(player.BowlingStyle);
        bool bowls = bowlingKind != "";
        string reason = bowls ? $"He bowls {bowlingKind.ToLowerInvariant()}" : "He doesn't bowl";
        if (isFocusSet)
            return $"{reason}.";
        if (!bowls || Ratings.Batting(player) > Ratings.Bowling(player))
            return "He's a batsman: choose Batting for him.";
        return $"{reason}: choose Bowling {bowlingKind} for him.";
    }

    TrainingEffect DescribeGains(Cricketer player, FocusArea focus, long at)
    {
        var effect = PredictEffect(focus);
        effect.SecondsUntilRested = Trainings.IsTired(player, at) ? World.Clock.SecondsTo(player.RestedAt) : 0;
        effect.IndividualBatting = new()
        {
            Batting = BattingEffectOf(TrainingCodes.Batting),
            BattingSeam = BattingEffectOf(TrainingCodes.BattingSeam),
            BattingSpin = BattingEffectOf(TrainingCodes.BattingSpin),
        };
        return effect;

        TrainingEffect PredictEffect(FocusArea trained)
        {
            var gains = World
                .Trainings.ExpectedGains(player, trained, at)
                .ToDictionary(entry => entry.Skill, entry => entry.Gain);
            return CreateEffect(player, skill => gains.GetValueOrDefault(skill), isDone: false);
        }

        BattingEffect BattingEffectOf(int focusId)
        {
            var batting = PredictEffect(FocusArea.Find(focusId)!);
            return new() { BattingSeam = batting.BattingSeam, BattingSpin = batting.BattingSpin };
        }
    }

    /// <param name="isDone">Whether the player's skills already include the gain.</param>
    static TrainingEffect CreateEffect(Cricketer player, Func<Skill, int> gainOf, bool isDone)
    {
        return new()
        {
            BattingSeam = CreateGain(Skill.BattingSeam),
            BattingSpin = CreateGain(Skill.BattingSpin),
            BowlingMain = CreateGain(Skill.BowlingMain),
            BowlingVariation = CreateGain(Skill.BowlingVariation),
            WicketKeeping = CreateGain(Skill.Keeping),
        };

        PointGain CreateGain(Skill skill)
        {
            int gain = gainOf(skill);
            int points = skill.PointsOf(player);
            return new() { Increase = gain, PointsAfter = isDone ? points : points + gain };
        }
    }

    static FocusArea FindFocus(Manager manager, int id)
    {
        var focus = FocusArea.Find(id) ?? throw new Refusal("There is no such focus.");
        if (Reputations.LevelOf(manager) < focus.MinLevel)
            throw new Refusal(FeatureDescriptions.UnlockedAt(focus.MinLevel));
        return focus;
    }

    /// <param name="codes">For each player ID, the <see cref="TrainingCodes"/> value that says what he trains.</param>
    List<PlayerToTrain> ParsePlayers(Manager manager, FocusArea focus, Dictionary<int, int> codes)
    {
        if (codes.Keys.Except(ClubOf(manager).PlayerIds).Any())
            throw new Refusal("He doesn't play for you any more.");
        var unsuited = codes.Keys.Select(id => World.Cricketers[id]).FirstOrDefault(player => !focus.Suits(player));
        if (unsuited != null)
            throw new Refusal(WhyUnsuited(unsuited, isFocusSet: false));
        return [.. codes.Select(entry => new PlayerToTrain { PlayerId = entry.Key, Code = entry.Value })];
    }

    TrainingReportResponse Train(Manager manager, int matchId, int focusId, Dictionary<int, int> codes)
    {
        var match = RequireMatch(manager, matchId);
        if (match != RequireNextMatch(manager))
            throw new Refusal("Your training session has not yet started.");
        return TrainPlayers(manager, match.Id, FindFocus(manager, focusId), codes);
    }

    /// <summary>Runs a manager's first training. It counts for the next match if there is one.</summary>
    TrainingReportResponse TrainFirst(Manager manager, Dictionary<int, int> codes)
    {
        if (!World.Trainings.HasNeverTrained(manager))
            throw new Refusal("You know how it works now: train for your next match.");
        int matchId = NextMatchesOf(manager).FirstOrDefault()?.Id ?? Trainings.NoMatch;
        return TrainPlayers(manager, matchId, FocusArea.Initial, codes);
    }

    TrainingReportResponse TrainPlayers(Manager manager, int matchId, FocusArea focus, Dictionary<int, int> codes)
    {
        var response = new TrainingReportResponse { MatchId = matchId };
        foreach (var entry in ParsePlayers(manager, focus, codes))
            response.Reports.Add(TrainPlayer(manager, matchId, focus, entry));
        return World.Preparations.AddBarTo(response, manager);
    }

    /// <param name="entry">The player, and the <see cref="TrainingCodes"/> value that says what he trains.</param>
    PlayerTrainingReport TrainPlayer(Manager manager, int matchId, FocusArea focus, PlayerToTrain entry)
    {
        var player = World.Cricketers[entry.PlayerId];
        var trained = World.Trainings.Train(ClubOf(manager), matchId, focus, player, entry.Code);
        var skills = focus.ForPlayer(entry.Code).Skills.Select(part => part.Skill);
        return new()
        {
            Player = World.CardFor(manager, player),
            SkillIndexIncrease = trained.Increase,
            SkillGains =
            [
                .. skills.Select(skill => new SkillGain
                {
                    SkillName = skill.Name,
                    Increase = trained.Gains[skill.Key],
                    PointsAfter = skill.PointsOf(player),
                }),
            ],
        };
    }

    /// <summary>
    /// Schedules players to train just before a match. They replace those who were scheduled earlier.
    /// </summary>
    /// <param name="codes">For each player ID, the <see cref="TrainingCodes"/> value that says what he trains.</param>
    ApiResponse Schedule(Manager manager, int focusId, Dictionary<int, int> codes, int matchId)
    {
        if (!World.IsMember(manager))
            throw new Refusal("Only Corvalants can plan training ahead.");
        var match = RequireMatch(manager, matchId);
        var focus = FindFocus(manager, focusId);
        World.Trainings.Schedule(ClubOf(manager), match, focus, ParsePlayers(manager, focus, codes));
        return new()
        {
            Message = codes.Count == 0 ? "Nobody is down to train for this match." : "They'll train before the match.",
        };
    }
}
