/*
 * Answers requests about an alliance's series: its main page, match lists and knockout rounds, and
 * the joining of squads and lending of players. The constructor ties each API operation to a
 * handler, which finds an alliance, gets its squads for a certain day from SeriesSquads, and turns
 * them into cards, lists or a message. Whether a manager may join or lend is asked of SeriesSquads
 * and Aces, and a Refusal ends the request. A level without a squad is null in the list, so code
 * that needs real squads filters with OfType first.
 */
namespace Vantrel.Server;

/// <summary>The operations for the pages of an alliance's series, and for joining its squads and lending them players.</summary>
sealed class AllianceSeriesArea : Area
{
    public AllianceSeriesArea(World world) : base(world)
    {
        On(ApiHelper.AllianceNewSeriesPage).Answer(Show);
        On(ApiHelper.GetCompleteMatchesListOfCurrentAllianceSeries).Answer(manager => new() { Matches = MatchesOf(manager, World.Alliances.Need(manager)) });
        On(ApiHelper.AllianceAllStarMatches).Answer(ShowMatches);
        On(ApiHelper.AllianceSeriesKnockoutMatches).Answer(ShowKnockouts);
        On(ApiHelper.JoinSquadOfAllianceSeries).Answer(Join);
        On(ApiHelper.GetPlayersListForDonationInAllianceSeries).Answer(ShowPlayers);
        On(ApiHelper.DonatePlayerToTheSquadTeamOfAllianceSeries).Answer(Lend);
    }

    SeriesSquads Squads => World.SeriesSquads;

    /// <summary>
    /// An id of 0 or less stands for the manager's own alliance. A positive one has to be the id of
    /// that same alliance, or the request is refused.
    /// </summary>
    Alliance Own(Manager manager, int id) =>
        World.Alliances.Need(manager) is var alliance && (id <= 0 || alliance.Id == id) ? alliance
            : throw new Refusal("Only members see the series of an alliance.");

    /// <summary>
    /// The page has two states. While squads are being made, it shows free places and the time left
    /// to join. Once they play, it shows matches, loans and progress instead.
    /// </summary>
    AllianceSeriesPage Show(Manager manager, int id)
    {
        var alliance = Own(manager, id);
        // Above 0, this is the day on which the playing squads were drawn. The finals are round 1,
        // and a round starts on the day of the draw + 1 + round, hence the played + 2 below:
        // squads drawn on day 5 have their semi-finals on day 6 and their finals on day 7.
        int played = Squads.DayOfPlay(alliance);
        var squads = Squads.Of(alliance, played > 0 ? played : Squads.Next().DrawnOn);
        // The index in the list is the squad's level. The page has three fixed fields, filled from
        // cards[0] to cards[2], so the list needs an element for each level, even if it is null.
        var cards = squads.Select((squad, level) => Write(manager, alliance, squad, level, isPlayed: played > 0)).ToArray();
        var page = new AllianceSeriesPage
        {
            SquadOneData = cards[0], SquadTwoData = cards[1], SquadThreeData = cards[2], ChatBoxId = alliance.ChatBox,
            ShowFadedColorOfSquad3 = played == 0 && Squads.IsClosed(alliance, AllianceSeries.Squads - 1),
            TimeLeftToJoinSquad = played > 0 ? 0 : World.Clock.SecondsTo(Squads.Next().DrawnAt),
        };
        if (played == 0)
        {
            string prize = Format.Money(AllianceLevels.PrizeOfASeries(World.Alliances.LevelOf(alliance)));
            // Somebody who can join is invited. Otherwise, a club without a league is told what it
            // lacks, and other managers just read how the series works.
            string invitation = cards.Any(card => card.CanJoinSquad) ? "Take a place! "
                : ClubOf(manager).LeagueId == 0 ? "Join a league, and you can take a place. " : "";
            page.InfoText = $"{invitation}When the squads are closed, a day of semi-finals begins, and then one of finals. "
                + $"A squad that wins one brings every member {prize}.";
            return page;
        }
        var matches = MatchesOf(manager, alliance);
        // MatchesOf puts the latest round first and the manager's own match at its top, so cutting
        // the list keeps what matters most now. Without Math.Min, the range would throw when there
        // are fewer matches than places.
        page.Matches = matches[..Math.Min(AllianceSeries.Places, matches.Count)];
        page.ShouldShowAllMatchesButton = matches.Count > page.Matches.Count;
        var entries = squads.OfType<CupEntry>().ToList();
        // A match that hasn't started gives the time to count down to. If there is none, but a
        // squad still plays, for example while its matches are live, InfoText isn't set here.
        if (matches.Find(match => !match.HasMatchStarted) is { } next)
        {
            bool plays = entries.Exists(squad => squad.IsIn && squad.Clubs.Contains(manager.ClubId)), canLend = cards.Any(card => card.CanDonate);
            string start = $"In {Quantity.OfWait(next.TimeLeft)}, {Announce(World.CupTies[World.Matches[next.Id].TieId], alliance)}.";
            // The sentences are prepended in reverse, so the text reads: when the next match
            // starts, what the manager can do, and then one sentence for each loan.
            string[] lent = [.. World.Aces.LentBy(ClubOf(manager), entries[0]).Select(TellLoan)];
            page.InfoText = string.Join(' ', lent.Prepend(WhatHelps(plays, canLend)).Prepend(start));
        }
        else if (!entries.Exists(IsStillPlaying))
            page.InfoText = $"We are out. The finals are in {Quantity.OfWait(World.Clock.SecondsTo(World.PeopleDays.StartOf(played + 2)))}, "
                + "and then new squads are made: take a place!";
        return page;
    }

    string TellLoan(Ace ace) => $"{World.Cricketers[ace.PlayerId].Name} is lent to {World.Clubs[ace.ToId].Name}.";

    string Announce(CupTie tie, Alliance alliance)
    {
        var cup = World.Cups[tie.CupId];
        string others = World.MatchKinds.Find<AllianceSeries>().OpponentsOf(alliance, tie);
        return $"{AllianceSeries.NameOf(cup.Level)} meets {others} in the {World.CupRounds.NameOf(cup, tie.Round)}";
    }

    static string WhatHelps(bool plays, bool canLend) => (plays, canLend) switch
    {
        (true, true) => "Until then, set your line-up and lend your best to the others.",
        (true, false) => "Until then, set your line-up.",
        (false, true) => "You don't play there, but you can lend your best to the others.",
        _ => "You don't play there. After the finals, new squads are made: take a place!",
    };

    /// <summary>
    /// Builds the card of one level in three cases: a squad that is still being made, with its
    /// clubs and whether the manager can join; a level left without a squad once play has begun,
    /// whose data is hidden; and a playing squad, to which loans and progress are added.
    /// </summary>
    AllianceSquad Write(Manager manager, Alliance alliance, CupEntry? squad, int level, bool isPlayed)
    {
        var card = new AllianceSquad
        {
            Id = squad?.Id ?? 0, Name = AllianceSeries.NameOf(level), ShowSquadData = squad != null || !isPlayed,
            CanJoinSquad = !isPlayed && Squads.WhyNot(manager, alliance) == "",
            TeamOneData = At(0), TeamTwoData = At(1), TeamThreeData = At(2),
        };
        // The rest reads the squad's cup, so it needs a squad, and it only makes sense once play
        // has begun.
        if (squad == null || !isPlayed) return card;
        var cup = World.Cups[squad.CupId];
        if (IsStillPlaying(squad))
        {
            var club = ClubOf(manager);
            // An empty reason means that the club can lend, as with the other WhyNot methods.
            string whyNot = World.Aces.WhyNot(club, squad);
            card.CanDonate = whyNot == "";
            // before the final, the page shows how far the squad has come instead
            if (cup.Round == 0) card.DonationErrorMessage = whyNot;
            card.ReceivableTeams = World.Aces.ReceiversOf(club, squad).ConvertAll(other => TeamCards.Create(other, World));
        }
        // LostIn is the round of the defeat, counted from 0. A squad beaten in the final has
        // LostIn 1 and so has won its semi-final; one beaten in the semi-final has 0 and is no
        // longer in, so it hasn't. During round 0 a squad that is in already counts as a winner,
        // but the panel is still off.
        card.ShowProgressionPanel = cup.Round > 0;
        (card.SemiFinalsStarted, card.HasWonSemiFinals) = (cup.Round > 0, squad.IsIn || squad.LostIn > 0);
        (card.FinalsStarted, card.HasWonFinals) = (cup.IsOver, cup.IsOver && squad.IsIn);
        return card;

        // A place holds a club's id. A missing squad gives null and a free place 0; neither is
        // above 0, so both leave the field empty.
        Team? At(int place) => squad?.Squad[place] is > 0 and var id ? TeamCards.Create(World.Clubs[id], World) : null;
    }

    /// <summary>The matches of all squads, latest round first, and in each round the manager's own match first.</summary>
    List<Match> MatchesOf(Manager manager, Alliance alliance)
    {
        // Descending order puts true before false, which brings the manager's own match to the top
        // of its round. The sort is stable, so other matches of a round stay in the order of the
        // squads.
        var matches = from squad in Squads.Of(alliance, Squads.LastDay(alliance)).OfType<CupEntry>()
                      from round in Enumerable.Range(0, World.Cups[squad.CupId].Rounds)
                      from tie in World.TiesIn[(squad.CupId, round)]
                      where tie.HomeId == squad.Id || tie.AwayId == squad.Id
                      from match in World.MatchesOfTie[tie.Id]
                      orderby round descending, match.Has(manager.ClubId) descending
                      select match;
        return [.. matches.Select(match => MatchCards.CreateFor(ClubOf(manager), match, World))];
    }

    /// <summary>The matches of any alliance, so that managers who think of joining can see how it plays.</summary>
    MatchesPage ShowMatches(Manager manager, int id)
    {
        // Unlike in Own, a positive id may be that of another alliance.
        var alliance = id > 0 ? World.Alliances.Find(id) : World.Alliances.Need(manager);
        var matches = MatchesOf(manager, alliance);
        return new()
        {
            Team = new() { Name = alliance.Name },
            FutureMatches = matches.FindAll(match => match.Status == MatchStatus.Future),
            LiveMatches = matches.FindAll(match => match.Status == MatchStatus.Live),
            EndedMatches = matches.FindAll(match => match.Status == MatchStatus.Ended),
        };
    }

    ResponseDataModel Join(Manager manager, int squad, int place)
    {
        // The request counts squads and places from 1, the squads themselves from 0: squad 1,
        // place 3 becomes level 0, place 2.
        Squads.Join(manager, squad - 1, place - 1);
        return new() { Message = "Successfully added to the squad." };
    }

    /// <param name="squadId">-1 for the squad in which the manager plays, or else the first one.</param>
    AllianceSeriesStructure ShowKnockouts(Manager manager, int id, int squadId)
    {
        var alliance = Own(manager, id);
        var squads = Squads.Of(alliance, Squads.LastDay(alliance)).OfType<CupEntry>().ToList();
        // Besides informing the manager, this protects squads[0] below, which would throw on an
        // empty list.
        if (squads.Count == 0) return new() { InfoText = "Our first series is still to come. The semi-finals stand here when all squads are made." };
        // An id that matches no squad, such as -1, isn't refused but falls through to the
        // manager's own squad, and then to the first.
        var shown = squads.Find(squad => squad.Id == squadId) ?? squads.Find(squad => squad.Clubs.Contains(manager.ClubId)) ?? squads[0];
        return new()
        {
            SemiFinals = Write(shown.CupId, 0), Finals = Write(shown.CupId, 1), ShownSquadId = shown.Id,
            SquadsDataForDropdown = squads.ConvertAll(one => new AllianceSquad { Id = one.Id, Name = AllianceSeries.NameOf(World.Cups[one.CupId].Level) }),
            ShowDropdownPopOver = squads.Count > 1,
        };
    }

    /// <summary>
    /// Gives one fixture per match, not per tie. With three clubs in a squad, the two semi-finals
    /// make six fixtures and the final three.
    /// </summary>
    List<AllianceSeriesStructureFixture> Write(int cupId, int round) =>
        [.. World.TiesIn[(cupId, round)].SelectMany(tie => World.MatchesOfTie[tie.Id].Select(match => Write(tie, match)))];

    /// <summary>
    /// Labels the home club with the tie's home squad. This relies on AllianceSeries.Pairs, which
    /// takes home clubs from that squad; in the Alliance Cup, a match's home club can belong to the
    /// away side.
    /// </summary>
    AllianceSeriesStructureFixture Write(CupTie tie, LeagueMatch match)
    {
        var (home, away) = (World.Clubs[match.HomeId], World.Clubs[match.AwayId]);
        string Label(int entryId) =>
            World.CupEntries[entryId] is var entry && World.AllianceTable.Find(entry.AllianceId) is { } alliance ? alliance.Name : "Guests";
        var winner = match.Status == MatchStatus.Ended ? World.Clubs[match.WinnerOfTie] : null;
        return new()
        {
            MatchId = match.Id, HomeTeamId = home.Id, HomeTeamName = home.Name, HomeTeamLogoUrl = home.Logo, HomeTeamSquadString = Label(tie.HomeId),
            AwayTeamId = away.Id, AwayTeamName = away.Name, AwayTeamLogoUrl = away.Logo, AwayTeamSquadString = Label(tie.AwayId),
            TimeLeft = match.Status == MatchStatus.Future ? World.Clock.SecondsTo(match.StartsAt) : 0,
            WinnerTeamId = winner?.Id ?? 0, WinnerTeamName = winner?.Name ?? "",
        };
    }

    /// <summary>One of the squads that are still playing. It doesn't matter which, because the players who can be lent are the same for all.</summary>
    CupEntry PlayedBy(Alliance alliance) =>
        Squads.Of(alliance, Squads.DayOfPlay(alliance)).OfType<CupEntry>().FirstOrDefault(IsStillPlaying)
        ?? throw new Refusal("None of our squads plays on.");

    /// <summary>
    /// The winner of a final stays in, so IsIn alone would also count squads whose cup is over.
    /// </summary>
    bool IsStillPlaying(CupEntry squad) => squad.IsIn && !World.Cups[squad.CupId].IsOver;

    AllianceSeriesPlayersListForDonation ShowPlayers(Manager manager)
    {
        // PlayedBy refuses the request if no squad plays on, so the lists are built only while a
        // loan can still be of use.
        var (club, entry) = (ClubOf(manager), PlayedBy(World.Alliances.Need(manager)));
        return new()
        {
            DonatablePlayers = World.Aces.LendableOf(club, entry).ConvertAll(World.CardOf),
            Wanted =
            [
                .. from squad in World.Aces.AlliesOf(entry).Where(IsStillPlaying)
                   from to in World.Aces.ReceiversOf(club, squad)
                   select new WantedAces { TeamId = to.Id, PlayerIds = [.. World.Aces.LendableOf(club, squad, to).Select(player => player.Id)] },
            ],
        };
    }

    /// <summary>
    /// The request names just the receiving club, so its squad is looked up among the allied
    /// squads. One that has been knocked out is passed over, and its clubs are refused like those
    /// of strangers.
    /// </summary>
    ResponseDataModel Lend(Manager manager, int playerId, int teamId)
    {
        var alliance = World.Alliances.Need(manager);
        var player = FindOwnPlayer(manager, playerId);
        var squad = World.Aces.AlliesOf(PlayedBy(alliance)).Find(squad => IsStillPlaying(squad) && squad.Clubs.Contains(teamId))
            ?? throw new Refusal("This club plays in no squad of ours.");
        var to = World.Clubs[teamId];
        World.Aces.Lend(player, squad, to);
        return new() { Message = $"{player.Name} plays for {to.Name} in the series." };
    }
}
