namespace Vantrel.Server;

/// <summary>Handles requests for the world tour: its countries, their teams, and matches against them.</summary>
sealed class WorldTourEndpoints : Endpoints
{
    public WorldTourEndpoints(World world)
        : base(world)
    {
        Map(ApiHelper.GetWorldTour).To(Countries);
        Map((int id, bool isAimed) => ApiHelper.GetWorldTourCountry(id, isAimed)).To(Route);
        Map(ApiHelper.CreateWorldTourMatch)
            .To((manager, id) => new MatchCreationResponse { MatchId = World.WorldTour.Challenge(manager, id).Id });
    }

    WorldTourData Countries(Manager manager)
    {
        World.FiveOverMatches.PayUncollected(manager);
        return new()
        {
            Countries =
            [
                .. Enumerable
                    .Range(0, TourTeam.Countries)
                    .Select(country => new WorldTourCountry
                    {
                        Id = country + 1,
                        Rank = country + 1,
                        CountryName = TourTeam.NameOf(country),
                        IsCountryLocked = !WorldTour.IsOpen(manager, TourTeam.In(country, 1)),
                        IsCountryConquered = WorldTour.IsConquered(manager, country),
                    }),
            ],
        };
    }

    WorldTourRouteData Route(Manager manager, int countryId, bool isAimed)
    {
        int country = countryId - 1;
        if (country < 0 || country >= TourTeam.Countries)
            throw new Refusal("The tour doesn't go there.");
        if (!WorldTour.IsOpen(manager, TourTeam.In(country, 1)))
            throw new Refusal(Refusals.CountryIsClosed);
        World.FiveOverMatches.PayUncollected(manager);
        int size = World.FiveOverSides.SizeOf(ClubOf(manager), isAimed);
        string[] rewards =
        [
            .. Enumerable.Range(1, WorldTour.MaxStars).Select(stars => Format.Money(WorldTour.Reward(country, stars))),
        ];
        return new()
        {
            CountryName = TourTeam.NameOf(country),
            HasMoneyReward = WorldTour.PaysMoney(country),
            GlintcoinsReward = WorldTour.GlintcoinsPerCountry,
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
                    .Select(rank => Card(manager, TourTeam.In(country, rank), size)),
            ],
        };
    }

    WorldTourRouteTeam Card(Manager manager, TourTeam team, int size)
    {
        var club = team.ClubFor(ClubOf(manager));
        var aims = team.Aims;
        var stars = FiveOverSides.StarsOf(World.WorldTour.SideOf(team, ClubOf(manager), size));
        int won = WorldTour.StarsOf(manager, team);
        return new()
        {
            Id = club.Id,
            Rank = team.Rank,
            Name = club.Name,
            ClubLogoUrl = club.Logo,
            IsTeamLocked = !WorldTour.IsOpen(manager, team),
            Stars = won,
            Rewards =
            [
                .. Enumerable
                    .Range(1, WorldTour.MaxStars)
                    .Select(more => Format.Money(WorldTour.Reward(team.Country, more, more > won ? won : 0))),
            ],
            BattingStars = Rounding.WholeStars(stars.Batting),
            BowlingStars = Rounding.WholeStars(stars.Bowling),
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
}
