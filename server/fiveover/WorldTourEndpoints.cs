namespace Vantrel.Server;

/// <summary>Handles requests for the world tour: its countries, their teams, and matches against them.</summary>
sealed class WorldTourEndpoints : Endpoints
{
    public WorldTourEndpoints(World world)
        : base(world)
    {
        Map(ApiHelper.GetWorldTour).To(OpenTour);
        Map((int id, bool isAimed) => ApiHelper.GetWorldTourCountry(id, isAimed)).To(OpenCountry);
        Map(ApiHelper.CreateWorldTourMatch)
            .To((manager, id) => new MatchCreationResponse { MatchId = World.WorldTour.Challenge(manager, id).Id });
    }

    WorldTourData OpenTour(Manager manager)
    {
        World.FiveOverMatches.PayUncollected(manager);
        var countries = Enumerable.Range(0, TourTeam.Countries);
        return new() { Countries = [.. countries.Select(country => CreateCountry(country, manager))] };
    }

    static WorldTourCountry CreateCountry(int country, Manager manager) =>
        new()
        {
            Id = country + 1,
            Rank = country + 1,
            CountryName = TourTeam.NameOf(country),
            IsCountryLocked = !IsOpen(country, manager),
            IsCountryConquered = WorldTour.IsConquered(manager, country),
        };

    /// <summary>Whether a manager can play the first team of a country.</summary>
    static bool IsOpen(int country, Manager manager) => WorldTour.IsOpen(manager, TourTeam.In(country, rank: 1));

    WorldTourRouteData OpenCountry(Manager manager, int countryId, bool isAimed)
    {
        int country = countryId - 1;
        if (country < 0 || country >= TourTeam.Countries)
            throw new Refusal("The tour doesn't go there.");
        if (!IsOpen(country, manager))
            throw new Refusal(Refusals.CountryIsClosed);
        World.FiveOverMatches.PayUncollected(manager);
        return CreateRoute(manager, country, World.FiveOverSides.SizeOf(ClubOf(manager), isAimed));
    }

    /// <param name="size">The number of players on each side.</param>
    WorldTourRouteData CreateRoute(Manager manager, int country, int size)
    {
        string[] rewards =
        [
            .. Enumerable.Range(1, WorldTour.MaxStars).Select(stars => Format.Money(WorldTour.Reward(country, stars))),
        ];
        return new()
        {
            CountryName = TourTeam.NameOf(country),
            HasMoneyReward = WorldTour.PaysMoney(country),
            GlintcoinsReward = WorldTour.GlintcoinsPerCountry,
            // a country pays either money or reputation, and games only show one of them
            OneStarMoney = rewards[0],
            TwoStarsMoney = rewards[1],
            ThreeStarsMoney = rewards[2],
            OneStarReputation = rewards[0],
            TwoStarsReputation = rewards[1],
            ThreeStarsReputation = rewards[2],
            Teams =
            [
                .. Enumerable
                    .Range(1, TourTeam.TeamsPerCountry)
                    .Select(rank => CreateTeam(manager, TourTeam.In(country, rank), size)),
            ],
        };
    }

    /// <summary>Describes a team on the tour, and the stars that the manager can earn against it.</summary>
    /// <param name="size">The number of players on each side.</param>
    WorldTourRouteTeam CreateTeam(Manager manager, TourTeam team, int size)
    {
        var guest = ClubOf(manager);
        var club = team.ClubFor(guest);
        var strength = FiveOverSides.StarsOf(World.WorldTour.SideOf(team, guest, size));
        int earnedStars = WorldTour.StarsOf(manager, team);
        var aims = team.Aims;
        return new()
        {
            Id = club.Id,
            Rank = team.Rank,
            Name = club.Name,
            ClubLogoUrl = club.Logo,
            IsTeamLocked = !WorldTour.IsOpen(manager, team),
            Stars = earnedStars,
            Rewards =
            [
                .. Enumerable
                    .Range(1, WorldTour.MaxStars)
                    .Select(stars => FormatReward(team.Country, stars, earnedStars)),
            ],
            BattingStars = Rounding.ToWholeStars(strength.Batting),
            BowlingStars = Rounding.ToWholeStars(strength.Bowling),
            OneStarGoal = $"{aims[0]}",
            TwoStarsGoal = $"{aims[1]}",
            ThreeStarsGoal = $"{aims[2]}",
            DescriptionText = team.Style.Description,
            TargetMessage = team.IsManagerChasing switch
            {
                true => $"{team.Style.Description} They've already batted, so you chase.",
                false => $"{team.Style.Description} You've already batted, so they chase.",
                null => "",
            },
        };
    }

    /// <summary>
    /// The reward for a number of stars: the rest of it if the manager has earned fewer before, otherwise all of it.
    /// </summary>
    static string FormatReward(int country, int stars, int earnedStars)
    {
        int starsBefore = stars > earnedStars ? earnedStars : 0;
        return Format.Money(WorldTour.Reward(country, stars, starsBefore));
    }
}
