namespace Vantrel.Server;

/// <summary>
/// Lets managers challenge each other, and play instant matches, which the opponent doesn't have to accept.
/// </summary>
sealed class ChallengeEndpoints : Endpoints
{
    const int TimeSlotsOffered = 8;
    const int DaysAway = 30;

    public ChallengeEndpoints(World world)
        : base(world)
    {
        Map(ApiHelper.GetExhibitionOptions).To(ShowExhibitionOptions);
        Map(ApiHelper.GetFriendlyOptions).To(ShowFriendlyOptions);
        Map(ApiHelper.GetInstantMatchOptions).To((manager, id) => ShowPaidOptions(manager, id, ClubRules.InstantFee));
        Map(ApiHelper.GetAllStarMatchOptions).To(ShowAllStarsOptions);
        Map(ApiHelper.GetRevengeOptions).To(ShowRevengeOptions);

        Map(ApiHelper.SubmitChallenge).To(AskForExhibition);
        Map(ApiHelper.SubmitFriendlyMatchChallenge).To(AskForFriendly);
        Map(ApiHelper.SubmitRevengeMatchChallenge)
            .To(
                (manager, matchId, _, _, pitchId, _, own) =>
                    AskForRevenge(manager, matchId, Plan(manager, pitchId, own))
            );
        Map(ApiHelper.SubmitInstantChallenge)
            .To((manager, otherId, pitchId, _, own) => PlayInstantMatch(manager, otherId, Plan(manager, pitchId, own)));
        Map(ApiHelper.PlayBlitzMatches)
            .To(
                (manager, otherId, isOwn, batting, seam, spin, _) =>
                    Blitz(
                        manager,
                        otherId,
                        isOwn == 1
                            ? CreatePitch(
                                new()
                                {
                                    CustomPitchBatting = batting,
                                    CustomPitchSeam = seam,
                                    CustomPitchSpin = spin,
                                }
                            )
                            : null
                    )
            );

        Map(ApiHelper.AcceptChallenge).To(Accept);
        Map(ApiHelper.RejectChallenge).To(Reject);
        Map(ApiHelper.WithdrawChallenge)
            .To(
                (manager, id) =>
                {
                    World.Challenges.Withdraw(ClubOf(manager), id);
                    return new MatchCreationResponse { MatchId = -1, Message = "You've withdrawn your request." };
                }
            );

        Map(ApiHelper.AcceptBilateralSeries).To(Accept);
        Map(ApiHelper.RejectBilateralSeries).To(Reject);
    }

    MatchCreationResponse Accept(Manager manager, int id)
    {
        var club = ClubOf(manager);
        var match = World.Challenges.Accept(club, id);
        return new()
        {
            MatchId = match.Id,
            Message = World.Lineups.FindFor(club, match) == null ? "It's a match! Set your line-up." : "It's a match!",
        };
    }

    MatchCreationResponse Reject(Manager manager, int id)
    {
        World.Challenges.Reject(ClubOf(manager), id);
        return new() { MatchId = -1, Message = "You've declined the challenge." };
    }

    TeamPage ShowPaidOptions(Manager manager, int id, int fee)
    {
        World.Challenges.EnsureCanChallenge(ClubOf(manager), FindClub(id));
        return ShowOptions(manager, id, fee);
    }

    /// <summary>
    /// Shows the options for a challenge. If the other club can't be challenged at present, an instant match is still
    /// possible.
    /// </summary>
    TeamPage ShowExhibitionOptions(Manager manager, int id)
    {
        var page = ShowPaidOptions(manager, id, Challenges.Fee);
        page.WhyNoRequest = World.Challenges.WhyNoRequest(ClubOf(manager), FindClub(id));
        return page;
    }

    TeamPage ShowFriendlyOptions(Manager manager, int id)
    {
        string whyNoRequest = World.Challenges.WhyNoRequest(ClubOf(manager), FindClub(id));
        if (whyNoRequest == "")
            EnsureCanPlayFriendly(manager, id);
        var page = ShowOptions(manager, id, 0);
        page.WhyNoRequest = whyNoRequest;
        return page;
    }

    void EnsureCanPlayFriendly(Manager manager, int otherId) =>
        Refusal.ThrowIf(World.Challenges.WhyNoFriendly(ClubOf(manager), FindClub(otherId)));

    /// <summary>The options for a match against a club: times, pitches, stakes and bounties.</summary>
    TeamPage ShowOptions(Manager manager, int id, int fee)
    {
        var own = ClubOf(manager);
        var other = FindClub(id);
        var otherManager = World.Managers[other.ManagerId];
        bool isAway = !otherManager.IsComputer && otherManager.Logins.LastDay < World.Clock.Today - DaysAway;
        var moments = World.FreeTimeSlots.Of(own, other, TimeSlotsOffered, besideQualifiers: true);
        var (blitzesLeft, timeToRest) = World.QuickMatches.BlitzesLeft(own);
        return new()
        {
            ChallengedTeam = TeamCards.Create(other, World),
            ChallengedTeamShirtType = other.ShirtType,
            TimeSlots = moments.ConvertAll(moment => new ChallengeTimeSlot
            {
                Value = $"{moment}",
                Timestamp = World.Clock.UnixOf(moment),
            }),
            TimeSlotsTimeLeft = World.FreeTimeSlots.SecondsToChoose(moments),
            PitchChoices = Pitches.Choices(),
            StakeChoices =
            [
                .. World
                    .ComputerRivals.FilterStakes(Challenges.Stakes, own, other)
                    .Select(stake => new ChallengeStakeChoice
                    {
                        Glintcoins = stake,
                        Label = stake == 0 ? "No stake" : $"{stake}",
                    }),
            ],
            HostChoices =
            [
                .. new[] { own, other }.Select(club => new ChallengeHostChoice
                {
                    TeamId = club.Id,
                    Label = Stadiums.NameOf(club),
                }),
            ],
            BountyChoices =
            [
                .. World
                    .ComputerRivals.FilterStakes(Challenges.Bounties, own, other)
                    .Select(bounty => new ChallengeBountyChoice
                    {
                        Value = bounty,
                        Label = Challenges.NameOfBounty(bounty),
                    }),
            ],
            DefaultGlintcoinCost = fee,
            BlitzFee = QuickMatches.BlitzFee,
            BlitzesLeft = blitzesLeft,
            SecondsUntilRested = timeToRest,
            WhyNoInstant = World.QuickMatches.WhyNotPlayNow(own),
            HideBlitz = Reputations.LevelOf(manager) < BlitzData.UnlockLevel,
            IsWinCounted = World.Challenges.IsWinCounted(own, other),
            ChanceOfWinning = Strength
                .Of(own, World, inMatch: true)
                .ChanceAgainst(Strength.Of(other, World, inMatch: true)),
            IsManagerAway = isAway,
            ManagerAwayMessage = isAway
                ? $"{otherManager.Name} hasn't played for a month, and may not answer your challenge."
                : "",
        };
    }

    TeamPage ShowAllStarsOptions(Manager manager, int id)
    {
        var league = AllStars.LeagueOf(id, World) ?? throw new Refusal("This league is over.");
        var own = ClubOf(manager);
        var stars = AllStars
            .Of(league, World, against: own)
            .AllStarPlayers.ConvertAll(star => World.CardOf(World.Cricketers[star.PlayerId]));
        var page = ShowOptions(
            manager,
            league.Table.First(standing => standing.ClubId != own.Id).ClubId,
            ClubRules.InstantFee
        );
        page.ChallengedTeam = AllStarsOf(league, id);
        page.IsWinCounted = World.Challenges.IsWinCounted(own, Strength.Of(stars));
        page.ChanceOfWinning = Strength.Of(own, World, inMatch: true).ChanceAgainst(Strength.Of(stars, inMatch: true));
        return page;
    }

    static Team AllStarsOf(ClubLeague league, int id) =>
        new()
        {
            Id = id,
            Type = "LEAGUE_ALL_STAR",
            Name = AllStars.NameOf(league),
            User = new() { TeamName = AllStars.NameOf(league), ClubLogoUrl = AllStars.Crest },
        };

    TeamPage ShowRevengeOptions(Manager manager, int matchId)
    {
        var rival = WinnerOver(manager, matchId);
        var page = ShowOptions(manager, rival.Id, Challenges.Fee);
        page.RivalTeamId = rival.Id;
        page.RivalTeamName = rival.Name;
        page.HideBlitz |= World.Challenges.WhyNotChallenge(ClubOf(manager), rival) != "";
        page.RevengeMessage = $"{World.Matches[matchId].Result}. Choose a pitch we like better, manager!";
        return page;
    }

    Club WinnerOver(Manager manager, int matchId) =>
        World.Matches.Find(matchId) is { } match && World.Challenges.CanAvenge(ClubOf(manager), match)
            ? World.Clubs[match.WinnerId]
            : throw new Refusal("You didn't lose this match.");

    TeamPage AskForRevenge(Manager manager, int matchId, PlannedMatch plan)
    {
        var winner = WinnerOver(manager, matchId);
        if (World.VictoryKits.SecondsToAvenge(manager, World.Matches[matchId]) > 0)
            plan.AvengedId = matchId;
        return SendRequest(manager, Revenges.Kind, winner.Id, plan, "We want another go at you!", fee: Challenges.Fee);
    }

    /// <param name="pitchId">-1 for the custom pitch in <paramref name="own"/>.</param>
    static PlannedMatch Plan(Manager manager, int pitchId, OwnPitchForm own) =>
        pitchId == -1
            ? new() { HostId = manager.ClubId, OwnPitch = CreatePitch(own) }
            : new()
            {
                HostId = manager.ClubId,
                PitchId = Pitches.Exists(pitchId) ? pitchId : throw new Refusal("There is no such pitch."),
            };

    static CustomPitch CreatePitch(OwnPitchForm own)
    {
        var pitch = new CustomPitch
        {
            Batting = own.CustomPitchBatting,
            Seam = own.CustomPitchSeam,
            Spin = own.CustomPitchSpin,
        };
        return Stadiums.CanBeMade(pitch)
            ? pitch
            : throw new Refusal($"A pitch can help by up to {ClubRules.MaxPitchBoost}%.");
    }

    /// <summary>
    /// The chosen start time in world time, or 0 if the match begins as soon as the opponent accepts.
    /// </summary>
    long ParseStart(string chosen, Manager manager, Club other)
    {
        World.Challenges.EnsureNoOpenRequest(ClubOf(manager), other, isSeries: false);
        return chosen == ChallengeTimeSlot.AtOnce ? 0
            : long.TryParse(chosen, out long moment)
            && World.FreeTimeSlots.Of(ClubOf(manager), other, TimeSlotsOffered, besideQualifiers: true).Contains(moment)
                ? moment
            : throw new Refusal("One of you is no longer free at that time. Choose another!");
    }

    TeamPage AskForExhibition(Manager manager, ChallengeForm wanted, OwnPitchForm own)
    {
        int otherId = wanted.ChallengedTeamId;
        int stake = wanted.Stake;
        if (!Challenges.Stakes.Contains(stake))
            throw new Refusal("Choose one of the stakes.");
        var plan = Plan(manager, wanted.MatchPitchTypeId, own);
        plan.StartsAt = ParseStart(wanted.MatchScheduledAt, manager, FindClub(otherId));
        World.Challenges.EnsureCanChallenge(ClubOf(manager), FindClub(otherId));
        return SendRequest(
            manager,
            Exhibitions.Kind,
            otherId,
            plan,
            CheckMessage(manager, wanted.Message),
            stake,
            fee: stake == 0 ? Challenges.Fee : 0,
            takesBorrowed: wanted.CanUseBorrowedPlayers
        );
    }

    TeamPage AskForFriendly(
        Manager manager,
        int otherId,
        string when,
        string message,
        int hostId,
        int bounty,
        bool takesBorrowed
    )
    {
        if (hostId != manager.ClubId && hostId != otherId)
            throw new Refusal("You can play at home or away.");
        if (!Challenges.Bounties.Contains(bounty))
            throw new Refusal("Choose one of the bounties.");
        EnsureCanPlayFriendly(manager, otherId);
        var plan = new PlannedMatch { HostId = hostId, StartsAt = ParseStart(when, manager, FindClub(otherId)) };
        return SendRequest(
            manager,
            Friendlies.Kind,
            otherId,
            plan,
            CheckMessage(manager, message),
            bounty: bounty,
            takesBorrowed: takesBorrowed
        );
    }

    string CheckMessage(Manager manager, string message) =>
        World.PublicTexts.Checked(manager, message, proposed: ApiHelper.DefaultChallengeMessage);

    TeamPage SendRequest(
        Manager manager,
        string kind,
        int otherId,
        PlannedMatch plan,
        string message,
        int stake = 0,
        int fee = 0,
        int bounty = 0,
        bool takesBorrowed = true
    )
    {
        var other = FindClub(otherId);
        World.Challenges.SendRequest(
            new()
            {
                Kind = kind,
                ChallengerId = manager.ClubId,
                ChallengedId = other.Id,
                Message = message,
                Stake = stake,
                Fee = fee,
                Bounty = bounty,
                Matches = [plan],
                TakesBorrowed = takesBorrowed,
            }
        );
        return new()
        {
            Message = $"Your challenge is on its way to {other.Name}.",
            ChallengedTeam = TeamCards.Create(other, World),
        };
    }

    TeamPage PlayInstantMatch(Manager manager, int id, PlannedMatch plan)
    {
        var (match, team) = AllStars.LeagueOf(id, World) is { } league
            ? (World.QuickMatches.PlayAllStars(manager, league, plan), AllStarsOf(league, id))
            : (World.QuickMatches.PlayInstantMatch(manager, FindClub(id), plan), TeamCards.Create(FindClub(id), World));
        return new()
        {
            IsStartImmediate = true,
            MatchId = match.Id,
            ChallengedTeam = team,
            Message = $"You play {team.Name} in {World.Clock.SecondsTo(match.StartsAt)} seconds!",
        };
    }

    BlitzData Blitz(Manager manager, int otherId, CustomPitch? pitch)
    {
        var own = ClubOf(manager);
        var other = FindClub(otherId);
        int lastChangeId = World.SquadChangesOf[own.Id].LastOrDefault()?.Id ?? 0;
        var gains = World.Achievements.TrackProgress(manager);
        var match = World.QuickMatches.Blitz(manager, other, pitch);
        var (left, timeToRest) = World.QuickMatches.BlitzesLeft(own);
        return new()
        {
            Matches = [MatchCards.Create(match, World)],
            LevelGains =
            [
                .. World
                    .SquadChangesOf[own.Id]
                    .Where(change =>
                        change.Id > lastChangeId && change.To > change.From && change.Skill is not ("form" or "fitness")
                    )
                    .DistinctBy(change => change.PlayerId)
                    .Select(change => new PlayerLevelLog
                    {
                        PlayerId = change.PlayerId,
                        PlayerName = World.Cricketers[change.PlayerId].Name,
                        MatchesCount = 1,
                    }),
            ],
            AchievementGains = gains() is [_, ..] nearer ? nearer : null,
            BlitzFee = QuickMatches.BlitzFee,
            MatchesLeft = left,
            SecondsUntilRested = timeToRest,
        };
    }
}
