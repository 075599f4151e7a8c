/*
 * Serves the pages on which a manager picks an opponent, and the requests that follow. The Show
 * methods build on ShowOptions, which fills a page for two clubs, and then overwrite what differs
 * for all-stars, friendlies or revenge. The AskFor methods check the form, plan a match and hand a
 * ClubChallenge to SendRequest, after which the opponent's Accept or Reject settles it. Instant
 * matches and blitzes skip the request and go to World.QuickMatches. No state is kept here beyond
 * the world, so every submission is checked anew rather than relying on the page shown before.
 */
namespace Vantrel.Server;

/// <summary>
/// Lets managers challenge each other, and play instant matches, which the opponent doesn't have to accept.
/// </summary>
sealed class ChallengeEndpoints : Endpoints
{
    /// <summary>
    /// Used both to offer times and to check the chosen one. If the two searches differed, a time
    /// on the page could be refused.
    /// </summary>
    const int TimeSlotsOffered = 8;

    /// <summary>
    /// The page warns that a manager may not answer if they haven't played for more than this number of real days.
    /// </summary>
    const int MaxAbsenceDays = 30;

    /// <summary>Stands for a custom pitch, which an <see cref="OwnPitchForm"/> describes.</summary>
    const int CustomPitchId = -1;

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
        // The pitch is planned before AskForRevenge runs, so a bad pitch is refused before the
        // lost match is even looked up. The unused form fields are skipped.
        Map(ApiHelper.SubmitRevengeMatchChallenge)
            .To(
                (manager, matchId, _, _, pitchId, _, customPitch) =>
                    AskForRevenge(manager, matchId, PlanHomeMatch(manager, pitchId, customPitch))
            );
        // The manager's own club is the host here. The ID may be that of a league's all-stars,
        // which PlayInstantMatch sorts out.
        Map(ApiHelper.SubmitInstantChallenge)
            .To(
                (manager, otherId, pitchId, _, customPitch) =>
                    PlayInstantMatch(manager, otherId, PlanHomeMatch(manager, pitchId, customPitch))
            );
        // The three pitch values count only if the flag is 1. Otherwise they are ignored and the
        // blitz gets null for its pitch.
        Map(ApiHelper.PlayBlitzMatches)
            .To(
                (manager, otherId, hasCustomPitch, batting, seam, spin, _) =>
                    PlayBlitz(manager, otherId, hasCustomPitch == 1 ? CreatePitch(batting, seam, spin) : null)
            );

        Map(ApiHelper.AcceptChallenge).To(Accept);
        Map(ApiHelper.RejectChallenge).To(Reject);
        Map(ApiHelper.WithdrawChallenge).To(Withdraw);

        // A series is answered by the same handlers as a single match, since both are challenges
        // found by their ID.
        Map(ApiHelper.AcceptBilateralSeries).To(Accept);
        Map(ApiHelper.RejectBilateralSeries).To(Reject);
    }

    /// <summary>
    /// Accepting yields a match at once. The message then depends on whether a line-up for it can
    /// already be found for the accepting club.
    /// </summary>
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

    /// <summary>
    /// No match comes of this, which the ID -1 tells the client. Withdraw answers in the same way.
    /// </summary>
    MatchCreationResponse Reject(Manager manager, int id)
    {
        World.Challenges.Reject(ClubOf(manager), id);
        return new() { MatchId = -1, Message = "You've declined the challenge." };
    }

    MatchCreationResponse Withdraw(Manager manager, int id)
    {
        World.Challenges.Withdraw(ClubOf(manager), id);
        return new() { MatchId = -1, Message = "You've withdrawn your request." };
    }

    TeamPage ShowPaidOptions(Manager manager, int id, int fee)
    {
        // This check comes before the page is built, so a refusal here leaves the manager without
        // any options, unlike the reasons that are written into WhyNoRequest.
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
        // The reason is put on the page instead of being thrown, so that the page still opens for
        // its instant options.
        page.WhyNoRequest = World.Challenges.WhyNoRequest(ClubOf(manager), FindClub(id));
        return page;
    }

    TeamPage ShowFriendlyOptions(Manager manager, int id)
    {
        var own = ClubOf(manager);
        var other = FindClub(id);
        // An empty reason means that nothing stands in the way. If requests are barred anyway, the
        // page opens with that reason. Only if they are possible does an obstacle to a friendly in
        // particular refuse the whole page.
        string whyNoRequest = World.Challenges.WhyNoRequest(own, other);
        if (whyNoRequest == "")
            Refusal.ThrowIf(World.Challenges.WhyNoFriendly(own, other));
        var page = ShowOptions(manager, id, fee: 0);
        page.WhyNoRequest = whyNoRequest;
        return page;
    }

    /// <summary>The options for a match against a club: times, pitches, stakes and bounties.</summary>
    TeamPage ShowOptions(Manager manager, int id, int fee)
    {
        // Both clubs are looked up here again, so callers need only pass the ID. The fee is just
        // displayed: what is charged is set when the request is made. Callers may overwrite the
        // team, the chance and the reasons on the returned page, so they must do so after this
        // call.
        var own = ClubOf(manager);
        var other = FindClub(id);
        var page = new TeamPage
        {
            ChallengedTeam = TeamCards.Create(other, World),
            ChallengedTeamShirtType = other.ShirtType,
            PitchChoices = Pitches.ListChoices(),
            HostChoices =
            [
                new() { TeamId = own.Id, Label = Stadiums.NameOf(own) },
                new() { TeamId = other.Id, Label = Stadiums.NameOf(other) },
            ],
            DefaultGlintcoinCost = fee,
            IsWinCounted = World.Challenges.IsWinCounted(own, other),
            ChanceOfWinning = Strength
                .Of(own, World, inMatch: true)
                .ChanceAgainst(Strength.Of(other, World, inMatch: true)),
        };
        AddTimeSlots(page, own, other);
        AddStakes(page, own, other);
        AddInstantOptions(page, manager);
        WarnIfAway(page, World.Managers[other.ManagerId]);
        return page;
    }

    void AddTimeSlots(TeamPage page, Club own, Club other)
    {
        // Each slot is given twice: Value is the world time as text, which comes back in the form
        // and is read by ParseStartTime, while Timestamp is the same moment in Unix time for
        // display.
        var timeSlots = World.FreeTimeSlots.Find(own, other, TimeSlotsOffered, besideQualifiers: true);
        page.TimeSlots = timeSlots.ConvertAll(timeSlot => new ChallengeTimeSlot
        {
            Value = $"{timeSlot}",
            Timestamp = World.Clock.UnixOf(timeSlot),
        });
        page.TimeSlotsTimeLeft = World.FreeTimeSlots.SecondsToChoose(timeSlots);
    }

    /// <summary>Adds the stakes and bounties to which the other club would agree.</summary>
    void AddStakes(TeamPage page, Club own, Club other)
    {
        // The lists are narrowed by what the rival would take, with both clubs passed in. Stakes
        // and bounties go through the same filter, and a stake of 0 stays a choice of its own with
        // the label "No stake".
        var stakes = World.ComputerRivals.FilterStakes(Challenges.Stakes, own, other);
        page.StakeChoices =
        [
            .. stakes.Select(stake => new ChallengeStakeChoice
            {
                Glintcoins = stake,
                Label = stake == 0 ? "No stake" : $"{stake}",
            }),
        ];
        var bounties = World.ComputerRivals.FilterStakes(Challenges.Bounties, own, other);
        page.BountyChoices =
        [
            .. bounties.Select(bounty => new ChallengeBountyChoice
            {
                Value = bounty,
                Label = Challenges.NameOfBounty(bounty),
            }),
        ];
    }

    /// <summary>Adds whether the manager can play an instant match or a blitz now.</summary>
    void AddInstantOptions(TeamPage page, Manager manager)
    {
        // All of this concerns only the manager's own club, not the opponent. Below the unlock
        // level the blitz is hidden, while its fee and the number left are filled in regardless.
        var club = ClubOf(manager);
        page.WhyNoInstant = World.QuickMatches.WhyNotPlayNow(club);
        page.HideBlitz = Reputations.LevelOf(manager) < BlitzData.UnlockLevel;
        page.BlitzFee = QuickMatches.BlitzFee;
        (page.BlitzesLeft, page.SecondsUntilRested) = World.QuickMatches.CountBlitzesLeft(club);
    }

    void WarnIfAway(TeamPage page, Manager other)
    {
        // The comparison is strict: on day 100 with a limit of 30, a last login on day 69 gives a
        // warning, but one on day 70 doesn't. Computer managers are never reported as away.
        page.IsManagerAway = !other.IsComputer && other.Logins.LastDay < World.Clock.Today - MaxAbsenceDays;
        if (page.IsManagerAway)
            page.ManagerAwayMessage = $"{other.Name} hasn't played for a month, and may not answer your challenge.";
    }

    /// <summary>Shows the options for a match against the best players of a league.</summary>
    /// <param name="id">The team ID of the all-stars.</param>
    TeamPage ShowAllStarsOptions(Manager manager, int id)
    {
        // An ID that leads to no league is refused here, before a team is chosen.
        var league = AllStars.LeagueOf(id, World) ?? throw new Refusal("This league is over.");
        var own = ClubOf(manager);
        var stars = AllStars
            .ChooseTeam(league, World, against: own)
            .AllStarPlayers.ConvertAll(star => World.CardOf(World.Cricketers[star.PlayerId]));
        // the options are those for a match against a club, but the all-stars don't belong to one
        int bestRivalId = league.Table.First(standing => standing.ClubId != own.Id).ClubId;
        // The page is first built for the highest club in the table other than the manager's own,
        // because ShowOptions needs a real club. Team, win count and chance are then replaced by
        // those of the all-stars. The table must be sorted with the best club first.
        var page = ShowOptions(manager, bestRivalId, ClubRules.InstantFee);
        page.ChallengedTeam = CreateAllStarTeam(league, id);
        page.IsWinCounted = World.Challenges.IsWinCounted(own, Strength.Of(stars));
        page.ChanceOfWinning = Strength.Of(own, World, inMatch: true).ChanceAgainst(Strength.Of(stars, inMatch: true));
        return page;
    }

    /// <summary>
    /// The team keeps the ID that was asked for, so when the page sends it back, PlayInstantMatch
    /// recognises the all-stars by it.
    /// </summary>
    static Team CreateAllStarTeam(ClubLeague league, int id) =>
        new()
        {
            Id = id,
            Type = "LEAGUE_ALL_STAR",
            Name = AllStars.NameOf(league),
            User = new() { TeamName = AllStars.NameOf(league), ClubLogoUrl = AllStars.Crest },
        };

    TeamPage ShowRevengeOptions(Manager manager, int matchId)
    {
        // This refuses unless the manager's club may avenge the match, so the lookup of the result
        // below finds the match.
        var rival = FindWinner(manager, matchId);
        var page = ShowOptions(manager, rival.Id, Challenges.Fee);
        page.RivalTeamId = rival.Id;
        page.RivalTeamName = rival.Name;
        // The blitz may already be hidden because of the manager's level. The |= keeps that and
        // only adds a further reason.
        page.HideBlitz |= World.Challenges.WhyNotChallenge(ClubOf(manager), rival) != "";
        page.RevengeMessage = $"{World.Matches[matchId].Result}. Choose a pitch we like better, manager!";
        return page;
    }

    /// <summary>Returns the club that has beaten the manager's in a match.</summary>
    Club FindWinner(Manager manager, int matchId)
    {
        // An unknown match and one that can't be avenged get the same refusal. Both showing and
        // sending a revenge pass through here, so the right to it is checked again on submission.
        var match = World.Matches.Find(matchId);
        if (match == null || !World.Challenges.CanAvenge(ClubOf(manager), match))
            throw new Refusal("You didn't lose this match.");
        return World.Clubs[match.WinnerId];
    }

    TeamPage AskForRevenge(Manager manager, int matchId, PlannedMatch plannedMatch)
    {
        var winner = FindWinner(manager, matchId);
        // The planned match is tied to the lost one only while there is time left to avenge it.
        // After that the request is still sent, but without the link.
        if (World.VictoryKits.SecondsToAvenge(manager, World.Matches[matchId]) > 0)
            plannedMatch.AvengedId = matchId;
        var page = SendRequest(
            new()
            {
                Kind = Revenges.Kind,
                ChallengerId = manager.ClubId,
                ChallengedId = winner.Id,
                Message = "We want another go at you!",
                Fee = Challenges.Fee,
                Matches = [plannedMatch],
            }
        );
        // Replaces the general message from SendRequest, as a revenge has its own terms.
        page.Message = $"Once {winner.Name} accept, you play them at home.";
        return page;
    }

    /// <param name="pitchId">One of the <see cref="Pitches"/>, or <see cref="CustomPitchId"/>.</param>
    static PlannedMatch PlanHomeMatch(Manager manager, int pitchId, OwnPitchForm customPitch)
    {
        // Sets either OwnPitch or PitchId, never both, and refuses an ID that is neither custom
        // nor listed. The start time is left to the caller: of those using this method, only
        // AskForExhibition sets one.
        var match = new PlannedMatch { HostId = manager.ClubId };
        if (pitchId == CustomPitchId)
            match.OwnPitch = CreatePitch(
                customPitch.CustomPitchBatting,
                customPitch.CustomPitchSeam,
                customPitch.CustomPitchSpin
            );
        else if (Pitches.Exists(pitchId))
            match.PitchId = pitchId;
        else
            throw new Refusal("There is no such pitch.");
        return match;
    }

    static CustomPitch CreatePitch(int batting, int seam, int spin)
    {
        var pitch = new CustomPitch
        {
            Batting = batting,
            Seam = seam,
            Spin = spin,
        };
        // Custom pitches for blitzes and for planned matches are both made here, so the same limit
        // holds for them.
        if (!Stadiums.CanBeMade(pitch))
            throw new Refusal($"A pitch can help by up to {ClubRules.MaxPitchBoost}%.");
        return pitch;
    }

    /// <summary>
    /// The chosen start time in world time, or 0 if the match begins as soon as the opponent accepts.
    /// </summary>
    long ParseStartTime(string chosen, Club own, Club other)
    {
        if (chosen == ChallengeTimeSlot.AtOnce)
            return 0;
        // The free times are searched again, because one may have been taken or have passed since
        // the page was shown. Text that isn't a number and a number outside the list are refused
        // alike: "7200" is accepted only if 7200 is among the slots found now.
        var timeSlots = World.FreeTimeSlots.Find(own, other, TimeSlotsOffered, besideQualifiers: true);
        if (!long.TryParse(chosen, out long startTime) || !timeSlots.Contains(startTime))
            throw new Refusal("That time is no longer possible. Choose another!");
        return startTime;
    }

    /// <summary>Sends a request for a match, which can have a stake.</summary>
    TeamPage AskForExhibition(Manager manager, ChallengeForm form, OwnPitchForm customPitch)
    {
        if (!Challenges.Stakes.Contains(form.Stake))
            throw new Refusal("Choose one of the stakes.");
        var match = PlanHomeMatch(manager, form.MatchPitchTypeId, customPitch);
        var own = ClubOf(manager);
        var other = FindClub(form.ChallengedTeamId);
        // An open request is looked for before the time is parsed, so the manager hears of it
        // first rather than of a time that is no longer free.
        World.Challenges.EnsureNoOpenRequest(own, other, isSeries: false);
        match.StartsAt = ParseStartTime(form.MatchScheduledAt, own, other);
        World.Challenges.EnsureCanChallenge(own, other);
        // A stake takes the place of the fee: with a stake of 0 the challenger owes
        // Challenges.Fee, and with any other stake the fee is 0.
        return SendRequest(
            new()
            {
                Kind = Exhibitions.Kind,
                ChallengerId = own.Id,
                ChallengedId = other.Id,
                Message = CheckMessage(manager, form.Message),
                Stake = form.Stake,
                Fee = form.Stake == 0 ? Challenges.Fee : 0,
                Matches = [match],
                TakesBorrowed = form.CanUseBorrowedPlayers,
            }
        );
    }

    TeamPage AskForFriendly(
        Manager manager,
        int otherId,
        string startTime,
        string message,
        int hostId,
        int bounty,
        bool takesBorrowed
    )
    {
        // Unlike an exhibition, a friendly can be played at either club's ground, but the host
        // must be one of the two.
        if (hostId != manager.ClubId && hostId != otherId)
            throw new Refusal("You can play at home or away.");
        if (!Challenges.Bounties.Contains(bounty))
            throw new Refusal("Choose one of the bounties.");
        var own = ClubOf(manager);
        var other = FindClub(otherId);
        // The page may have been opened while a friendly was possible, so the reasons are looked
        // at again before the time is parsed.
        Refusal.ThrowIf(World.Challenges.WhyNoFriendly(own, other));
        var match = new PlannedMatch { HostId = hostId, StartsAt = ParseStartTime(startTime, own, other) };
        // Neither a fee nor a stake is set, only the bounty. No pitch is chosen either, so the
        // planned match carries just its host and start time.
        return SendRequest(
            new()
            {
                Kind = Friendlies.Kind,
                ChallengerId = own.Id,
                ChallengedId = other.Id,
                Message = CheckMessage(manager, message),
                Bounty = bounty,
                Matches = [match],
                TakesBorrowed = takesBorrowed,
            }
        );
    }

    /// <summary>
    /// Exhibitions and friendlies pass their text through here, whereas a revenge has a fixed
    /// message and needs no check.
    /// </summary>
    string CheckMessage(Manager manager, string message) =>
        World.PublicTexts.CheckOptional(manager, message, proposed: ApiHelper.DefaultChallengeMessage);

    TeamPage SendRequest(ClubChallenge challenge)
    {
        // Sent before the answer is composed, so a refusal at this point can't be followed by a
        // confirmation.
        World.Challenges.SendRequest(challenge);
        var other = World.Clubs[challenge.ChallengedId];
        return new()
        {
            Message = $"Your challenge is on its way to {other.Name}.",
            ChallengedTeam = TeamCards.Create(other, World),
        };
    }

    /// <param name="id">The ID of a club, or of a league's all-stars.</param>
    TeamPage PlayInstantMatch(Manager manager, int id, PlannedMatch plannedMatch)
    {
        // Clubs and all-stars share this request, so the ID is tried as a league's all-stars
        // first. Only if no league fits is it looked up as a club.
        if (AllStars.LeagueOf(id, World) is { } league)
        {
            var allStarMatch = World.QuickMatches.PlayAllStars(manager, league, plannedMatch);
            return ConfirmInstantMatch(allStarMatch, CreateAllStarTeam(league, id));
        }
        var other = FindClub(id);
        var match = World.QuickMatches.PlayInstantMatch(manager, other, plannedMatch);
        return ConfirmInstantMatch(match, TeamCards.Create(other, World));
    }

    /// <summary>
    /// Serves both kinds of opponent, as it needs only a Team. The seconds are counted from the
    /// clock to the match's own start, so the message agrees with what was scheduled.
    /// </summary>
    TeamPage ConfirmInstantMatch(ClubMatch match, Team opponent) =>
        new()
        {
            IsStartImmediate = true,
            MatchId = match.Id,
            ChallengedTeam = opponent,
            Message = $"You play {opponent.Name} in {Quantity.Of(World.Clock.SecondsTo(match.StartsAt), "second")}!",
        };

    /// <summary>Plays a match at once, and shows what the manager and the players have gained from it.</summary>
    BlitzData PlayBlitz(Manager manager, int otherId, CustomPitch? pitch)
    {
        var own = ClubOf(manager);
        var other = FindClub(otherId);
        // The last change before the match marks where its gains begin. Without any earlier change
        // it is 0, so all changes with a positive ID count as new.
        int lastChangeId = World.SquadChangesOf[own.Id].LastOrDefault()?.Id ?? 0;
        // Tracking has to start before the match and be read after it: the returned function gives
        // the progress made in between.
        var getProgress = World.Achievements.TrackProgress(manager);
        var match = World.QuickMatches.PlayBlitz(manager, other, pitch);
        var progress = getProgress();
        // Counted only now, so the numbers sent back take the blitz just played into account.
        var (matchesLeft, timeToRest) = World.QuickMatches.CountBlitzesLeft(own);
        return new()
        {
            Matches = [MatchCards.Create(match, World)],
            LevelGains = FindLevelGains(own, lastChangeId),
            AchievementGains = progress.Count > 0 ? progress : null,
            BlitzFee = QuickMatches.BlitzFee,
            MatchesLeft = matchesLeft,
            SecondsUntilRested = timeToRest,
        };
    }

    /// <summary>Lists the players who have improved a skill since an earlier change in the squad.</summary>
    List<PlayerLevelLog> FindLevelGains(Club club, int lastChangeId)
    {
        // With 40 as the last ID, change 41 from 5 to 6 counts, but change 42 from 6 to 5 doesn't.
        // Form and fitness are left out, since their rises aren't gains in skill.
        var improvements = World
            .SquadChangesOf[club.Id]
            .Where(change => change.Id > lastChangeId && change.To > change.From)
            .Where(change => change.Skill is not ("form" or "fitness"));
        // A player who has improved several skills is listed once. The count is 1 because a blitz
        // here is a single match.
        return
        [
            .. improvements
                .DistinctBy(change => change.PlayerId)
                .Select(change => new PlayerLevelLog
                {
                    PlayerId = change.PlayerId,
                    PlayerName = World.Cricketers[change.PlayerId].Name,
                    MatchesCount = 1,
                }),
        ];
    }
}
