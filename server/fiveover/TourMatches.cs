namespace Vantrel.Server;

/// <summary>
/// Matches of the world tour. Managers are paid for the stars that they earn, and can earn each star only once.
/// </summary>
sealed class TourMatches(World world) : FiveOverKind(world)
{
    public const string Kind = "TOUR";

    /// <summary>
    /// The rank of the first team against which managers chase a score. On their first attempt, all managers chase the
    /// same score.
    /// </summary>
    const int FirstChase = 2;

    /// <summary>The elixir with which managers begin until their first win on the tour.</summary>
    const int FirstElixir = 2;

    public override string Name => Kind;

    static TourTeam TeamOf(FiveOverMatch match) => TourTeam.Find(match.AwayId)!.Value;

    public override Club OpponentOf(FiveOverMatch match) => TeamOf(match).ClubFor(World.Clubs[match.HomeId]);

    public override List<Cricketer> SideOf(FiveOverMatch match, int size) =>
        World.WorldTour.SideOf(TeamOf(match), World.Clubs[match.HomeId], size);

    public override bool CanBeAimed => true;

    public override void Prepare(MatchViewPage page, Manager manager)
    {
        var match = page.Match;
        var team = TourTeam.Find(match.AwayTeamId)!.Value;
        int starsBefore = WorldTour.StarsOf(manager, team);
        Pitches.ApplyTo(match, team.Style.Pitch);
        match.StadiumName = Stadiums.NameOf(team.ClubFor(World.Clubs[manager.ClubId]));
        match.HasElixir = true;
        match.StarAims = [.. team.Aims.Skip(starsBefore)];
        // until their first win on the tour, managers begin with some elixir, to find out sooner what it is for
        match.FirstElixir = manager.Tour.Stars.Count == 0 ? FirstElixir : 0;
        if (team.IsManagerChasing is { } isChasing)
            PrepareHalfMatch(match, manager, team, isChasing);
    }

    /// <summary>Prepares a match that the manager takes over at half time.</summary>
    /// <param name="isChasing">Whether the manager's side bats second.</param>
    void PrepareHalfMatch(Match match, Manager manager, TourTeam team, bool isChasing)
    {
        bool isFirstChase = team.Rank == FirstChase;
        match.TourFirstInnings = new()
        {
            WorldTourTeamNumber = team.Rank,
            IsManagerBattingSecond = isChasing,
            IsScripted = isFirstChase && !manager.Tour.HasChased,
            HasWonBefore = WorldTour.StarsOf(manager, team) > 0,
        };
        if (isFirstChase)
            World.Managers.Edit(manager).Tour.HasChased = true;
    }

    public override void SetReward(FiveOverMatch match, Manager manager)
    {
        var team = TeamOf(match);
        var own = match.Innings.First(innings => innings.TeamId == match.HomeId);
        var other = match.Innings.First(innings => innings != own);
        match.Stars = team.Aims.Count(aim => aim.IsReached(other.Wickets, own.Wickets, other.Total));
        int starsBefore = WorldTour.StarsOf(manager, team);
        if (match.Stars <= starsBefore)
            return;

        int reward = WorldTour.Reward(team.Country, match.Stars, starsBefore);
        bool paysMoney = WorldTour.PaysMoney(team.Country);
        match.Money = paysMoney ? reward : 0;
        match.Reputation = paysMoney ? 0 : reward;
        bool hasConqueredCountry = team.IsLast && starsBefore == 0;
        if (hasConqueredCountry)
        {
            match.Glintcoins = WorldTour.GlintcoinsPerCountry;
            match.CoachCardId = World.CoachCards.Draw(manager, WorldTour.CardLevelOf(team.Country)).Id;
        }
        RecordStars(manager, team, match.Stars);
    }

    /// <summary>
    /// Stores the stars earned against a team. Teams are beaten in the order of the tour, so a team without stars is
    /// always the next one.
    /// </summary>
    void RecordStars(Manager manager, TourTeam team, int stars)
    {
        var starsByTeam = World.Managers.Edit(manager).Tour.Stars;
        if (team.Number < starsByTeam.Count)
            starsByTeam[team.Number] = stars;
        else
            starsByTeam.Add(stars);
    }

    public override void Describe(Match card, FiveOverMatch match) => card.IsWorldTourMatch = true;

    public override void Describe(MatchSummaryData summary, FiveOverMatch match)
    {
        var team = TeamOf(match);
        summary.IsWorldTourMatch = true;
        summary.StarsWon = match.Stars;
        summary.WorldTourCountryId = team.Country + 1;
        summary.HasConqueredCountry = team.IsLast && match.Glintcoins > 0;
    }
}
