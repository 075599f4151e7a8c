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
        Map(ApiHelper.GetMatchTraining).To(Show);
        Map(ApiHelper.GetPlayersToTrain)
            .To((manager, matchId, focusId) => ShowPlayers(manager, focusId, RequireMatch(manager, matchId)));
        Map(ApiHelper.GetPlayersToSchedule)
            .To(
                (manager, focusId, matchId) =>
                    ShowPlayers(
                        manager,
                        focusId,
                        null,
                        NextMatchesOf(manager).Find(match => match.Id == matchId)?.StartsAt
                    )
            );
        Map(ApiHelper.TrainForMatch).To(Train);
        Map(ApiHelper.GetPlayersForFirstTraining).To(manager => ShowPlayers(manager, FocusArea.Initial.Id, null));
        Map(ApiHelper.SubmitFirstTraining).To(TrainFirst);
        Map(ApiHelper.ScheduleTraining).To(Schedule);
    }

    /// <summary>The next league matches of the manager's club, the earliest first.</summary>
    List<ClubMatch> NextMatchesOf(Manager manager) =>
        [.. World.MatchesAheadOf(manager.ClubId).Where(match => match.LeagueId != 0).Take(1 + PlannableMatches)];

    /// <param name="id">The match's ID, or 0 for the next one.</param>
    ClubMatch RequireMatch(Manager manager, int id)
    {
        var coming = NextMatchesOf(manager);
        return coming.Find(match => id <= 0 || match.Id == id)
            ?? throw new Refusal(
                coming.Count > 0 ? "This match has begun. Train for the next one!" : WhyNoMatch(ClubOf(manager))
            );
    }

    string WhyNoMatch(Club club)
    {
        if (World.Leagues.Find(club.LeagueId) is not { } league)
            return "Your club isn't in a league yet.";
        if (
            World
                .MatchesOf(club.Id)
                .Exists(match =>
                    match.Status == MatchStatus.Live
                    && match.LeagueId == league.Id
                    && match.Round < league.AllRounds - 1
                )
        )
            return "If we go through, you can train for the next match once this one is over.";
        return World.Playoffs.Finalist(league) == club.Id
            ? "We're in the final! You can train for it once we know our opponent."
            : "There's no match to train for until next season.";
    }

    TeamTrainingPage Show(Manager manager, int matchId)
    {
        if (World.Trainings.HasNeverTrained(manager))
            return ShowFirst(NextMatchesOf(manager).FirstOrDefault(), manager);
        var coming = NextMatchesOf(manager);
        // a page that was left open may ask for a match that has begun, or that the manager can't plan for any more
        // because their membership has ended
        var match = coming.Find(match => match.Id == matchId && World.IsMember(manager)) ?? RequireMatch(manager, 0);
        bool isLater = match != coming[0];
        var training = World.Trainings.Of(manager.ClubId, match.Id);
        var waiting = World.Trainings.WaitingPlayers(manager.ClubId, match.Id);
        int level = Reputations.LevelOf(manager);
        var done = World.Trainings.TrainedPlayersIn(training);
        var focus =
            done.Count + waiting.Count > 0 ? FocusArea.Find(training!.FocusId)! : Propose(manager, match.StartsAt);
        bool isFree = done.Count == 0;
        return new()
        {
            TrainingTypes = [.. FocusArea.All.Select(focus => focus.CreateCard(level))],
            MatchOptions = World.IsMember(manager)
                ?
                [
                    .. coming.Select(match => new NamedId
                    {
                        Id = match.Id,
                        Name =
                            $"{World.Clubs[match.OpponentOf(manager.ClubId)].Name}, in {Quantity.OfWait(World.Clock.SecondsTo(match.StartsAt))}",
                    }),
                ]
                : [],
            TrainableMatch = new()
            {
                MatchId = match.Id,
                IsQualifierLeagueMatch = World.Leagues[match.LeagueId].IsOfNewcomers,
                OpponentTeamName = World.Clubs[match.OpponentOf(manager.ClubId)].Name,
                TimerCaption =
                    training != null && World.Trainings.IsFull(training, focus) ? TrainableMatchData.Complete
                    : isLater || waiting.Count > 0 ? "They train before the match, in"
                    : "Training is open for",
                SecondsUntilMatch = World.Clock.SecondsTo(match.StartsAt),
                FocusDeadlineText = isFree ? "Focus locks once somebody trains" : "Focus is set for this match",
                CanChangeTrainingFocus = isFree,
                IsLaterMatch = isLater,
                CurrentTrainingType = focus.CreateCard(level),
                ScheduledTrainings =
                [
                    .. waiting.Select(put => new ScheduledTraining
                    {
                        Player = World.CardFor(manager, World.Cricketers[put.PlayerId]),
                        TrainingTypeId = put.Code,
                        TrainingTypeName = focus.ForPlayer(put.Code).Name,
                    }),
                ],
                CompletedTrainings =
                [
                    .. done.Select(one => new CompletedTraining
                    {
                        Player = World.CardFor(manager, World.Cricketers[one.PlayerId]),
                        TrainingTypeName = one.Focus,
                        SkillIndexIncrease = one.Increase,
                        Skills = new()
                        {
                            Effect = Points(
                                World.Cricketers[one.PlayerId],
                                skill => one.Gains.GetValueOrDefault(skill.Key),
                                isDone: true
                            ),
                        },
                    }),
                ],
            },
        };
    }

    /// <summary>
    /// The focus that is proposed until the manager chooses one: the one from which the players would gain the most.
    /// While the batsmen need rest, it is one for bowlers.
    /// </summary>
    FocusArea Propose(Manager manager, long at)
    {
        var players = World.PlayersOf(ClubOf(manager));
        return new[] { TrainingCodes.Batting, TrainingCodes.BowlingSeam, TrainingCodes.BowlingSpin }
            .Select(id => FocusArea.Find(id)!)
            .MaxBy(focus =>
                players
                    .Where(player =>
                        focus.Suits(player) && focus.IsBowling == Ratings.Bowling(player) > Ratings.Batting(player)
                    )
                    .Select(player => World.Trainings.ExpectedGains(player, focus, at).Sum(part => part.Gain))
                    .OrderDescending()
                    .Take(focus.MaxPlayers)
                    .Sum()
            )!;
    }

    /// <summary>The page for a manager's first training, in which they train one batsman to see how it works.</summary>
    /// <param name="next">The next match, or null if there is none yet.</param>
    TeamTrainingPage ShowFirst(ClubMatch? next, Manager manager) =>
        new()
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
            TrainableMatch = new()
            {
                MatchId = next?.Id ?? Trainings.NoMatch,
                CanChangeTrainingFocus = true,
                OpponentTeamName = next == null ? "" : World.Clubs[next.OpponentOf(manager.ClubId)].Name,
                TimerCaption = next == null ? "" : "Training is open for",
                SecondsUntilMatch = next == null ? -1 : World.Clock.SecondsTo(next.StartsAt),
                CurrentTrainingType = new()
                {
                    Id = FocusArea.Initial.Id,
                    Name = FocusArea.Initial.Name,
                    IsAllowed = true,
                    MaxPlayersAllowed = 1,
                },
            },
        };

    /// <param name="match">The match for which the players train now, or null if they are scheduled for a later one.
    /// Players who have already trained for the match are left out.</param>
    /// <param name="startsAt">The world time at which the players will train, or null for now.</param>
    PlayersEligibleForTrainingData ShowPlayers(Manager manager, int focusId, ClubMatch? match, long? startsAt = null)
    {
        var focus = Find(manager, focusId);
        long at = startsAt ?? World.Now;
        var trained =
            match == null ? [] : World.Trainings.TrainedPlayersIn(World.Trainings.Of(manager.ClubId, match.Id));
        var players = World
            .PlayersOf(ClubOf(manager))
            .Where(player => trained.TrueForAll(one => one.PlayerId != player.Id))
            .ToList();
        return new()
        {
            Players =
            [
                // players on loan (who take what they learn with them) and players at the academy (who miss the match)
                // come after others
                .. players
                    .Where(focus.Suits)
                    .OrderByDescending(focus.IsUsefulFor)
                    .ThenBy(player => match != null && Trainings.IsTired(player, at))
                    .ThenBy(player => player.Loan != null || player.StudiesUntil > 0)
                    .ThenByDescending(player => BenefitOf(player, focus, at))
                    .Select(player =>
                    {
                        var card = World.CardFor(manager, player);
                        card.TrainingEffect = DescribeGains(player, focus, at);
                        return card;
                    }),
            ],
            IneligiblePlayers =
            [
                .. players
                    .Where(player => !focus.Suits(player))
                    .Select(player =>
                    {
                        var card = World.CardFor(manager, player);
                        card.TrainingIneligibleReason = WhyUnsuited(player, isSet: trained.Count > 0);
                        card.ShowInIneligibleList = true;
                        card.TrainingEffect = DescribeGains(player, focus, at);
                        return card;
                    }),
            ],
        };
    }

    /// <summary>
    /// Estimates how much a training session helps the team. It helps most if the player is good at the skill, and
    /// still improves quickly.
    /// </summary>
    double BenefitOf(Cricketer player, FocusArea focus, long at)
    {
        var (skill, gain) = World.Trainings.ExpectedGains(player, focus, at).First();
        return (double)gain * skill.Of(player) * skill.Of(player);
    }

    /// <param name="isSet">Whether the focus has already been chosen. If so, no other focus is recommended.</param>
    static string WhyUnsuited(Cricketer player, bool isSet = false)
    {
        string kind = BowlingStyles.KindOf(player.BowlingStyle);
        string bowls = kind == "" ? "He doesn't bowl" : $"He bowls {kind.ToLowerInvariant()}";
        return isSet ? $"{bowls}."
            : kind == "" || Ratings.Batting(player) > Ratings.Bowling(player)
                ? "He's a batsman: choose Batting for him."
            : $"{bowls}: choose Bowling {kind} for him.";
    }

    TrainingEffect DescribeGains(Cricketer player, FocusArea focus, long at)
    {
        var data = Points(player, GainsOf(focus), isDone: false);
        data.SecondsUntilRested = Trainings.IsTired(player, at) ? World.Clock.SecondsTo(player.RestedAt) : 0;
        data.IndividualBatting = new()
        {
            Batting = Alone(TrainingCodes.Batting),
            BattingSeam = Alone(TrainingCodes.BattingSeam),
            BattingSpin = Alone(TrainingCodes.BattingSpin),
        };
        return data;

        Func<Skill, int> GainsOf(FocusArea focus)
        {
            var gains = World
                .Trainings.ExpectedGains(player, focus, at)
                .ToDictionary(entry => entry.Skill, entry => entry.Gain);
            return skill => gains.GetValueOrDefault(skill);
        }

        BattingEffect Alone(int id)
        {
            var points = Points(player, GainsOf(FocusArea.Find(id)!), isDone: false);
            return new() { BattingSeam = points.BattingSeam, BattingSpin = points.BattingSpin };
        }
    }

    /// <param name="isDone">Whether the player's skills already include the gain.</param>
    static TrainingEffect Points(Cricketer player, Func<Skill, int> gain, bool isDone)
    {
        return new()
        {
            BattingSeam = Of(Skill.BattingSeam),
            BattingSpin = Of(Skill.BattingSpin),
            BowlingMain = Of(Skill.BowlingMain),
            BowlingVariation = Of(Skill.BowlingVariation),
            WicketKeeping = Of(Skill.Keeping),
        };

        PointGain Of(Skill skill) =>
            new() { Increase = gain(skill), PointsAfter = skill.Of(player) + (isDone ? 0 : gain(skill)) };
    }

    static FocusArea Find(Manager manager, int id)
    {
        var focus = FocusArea.Find(id) ?? throw new Refusal("There is no such focus.");
        return Reputations.LevelOf(manager) >= focus.MinLevel
            ? focus
            : throw new Refusal(FeatureDescriptions.UnlockedAt(focus.MinLevel));
    }

    /// <param name="codes">For each player ID, the <see cref="TrainingCodes"/> value that says what he trains.</param>
    List<PlayerToTrain> ParsePlayers(Manager manager, FocusArea focus, Dictionary<int, int> codes)
    {
        List<PlayerToTrain> named =
        [
            .. codes.Select(entry => new PlayerToTrain { PlayerId = entry.Key, Code = entry.Value }),
        ];
        if (named.Exists(one => !ClubOf(manager).PlayerIds.Contains(one.PlayerId)))
            throw new Refusal("He doesn't play for you any more.");
        if (named.Find(one => !focus.Suits(World.Cricketers[one.PlayerId])) is { } unsuited)
            throw new Refusal(WhyUnsuited(World.Cricketers[unsuited.PlayerId]));
        return named;
    }

    TrainingReportResponse Train(Manager manager, int matchId, int focusId, Dictionary<int, int> codes)
    {
        var match = RequireMatch(manager, matchId);
        if (match != RequireMatch(manager, 0))
            throw new Refusal("Your training session has not yet started.");
        return Train(manager, match.Id, Find(manager, focusId), codes);
    }

    /// <summary>Runs a manager's first training. It counts for the next match if there is one.</summary>
    TrainingReportResponse TrainFirst(Manager manager, Dictionary<int, int> codes) =>
        World.Trainings.HasNeverTrained(manager)
            ? Train(manager, NextMatchesOf(manager).FirstOrDefault()?.Id ?? Trainings.NoMatch, FocusArea.Initial, codes)
            : throw new Refusal("You know how it works now: train for your next match.");

    TrainingReportResponse Train(Manager manager, int matchId, FocusArea focus, Dictionary<int, int> codes)
    {
        var club = ClubOf(manager);
        return World.Preparations.AddBarTo(
            new TrainingReportResponse
            {
                MatchId = matchId,
                Reports =
                [
                    .. ParsePlayers(manager, focus, codes)
                        .Select(one =>
                        {
                            var player = World.Cricketers[one.PlayerId];
                            var trained = World.Trainings.Train(club, matchId, focus, player, one.Code);
                            return new PlayerTrainingReport
                            {
                                Player = World.CardFor(manager, player),
                                SkillIndexIncrease = trained.Increase,
                                SkillGains =
                                [
                                    .. focus
                                        .ForPlayer(one.Code)
                                        .Skills.Select(part => new SkillGain
                                        {
                                            SkillName = part.Skill.Name,
                                            Increase = trained.Gains[part.Skill.Key],
                                            PointsAfter = part.Skill.Of(player),
                                        }),
                                ],
                            };
                        }),
                ],
            },
            manager
        );
    }

    ApiResponse Schedule(Manager manager, int focusId, Dictionary<int, int> codes, int matchId)
    {
        if (!World.IsMember(manager))
            throw new Refusal("Only Corvalants can plan training ahead.");
        var match = RequireMatch(manager, matchId);
        var focus = Find(manager, focusId);
        World.Trainings.Schedule(ClubOf(manager), match, focus, ParsePlayers(manager, focus, codes));
        return new()
        {
            Message = codes.Count == 0 ? "Nobody is down to train for this match." : "They'll train before the match.",
        };
    }
}
