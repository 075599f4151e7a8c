/*
 * Answers requests for the world tour's list of countries, for the route through one country, and
 * for a new match. A manager's list of stars decides what is open: each handler compares a team's
 * number with the length of that list. Country IDs run from 1 in requests and answers but from 0
 * in the tour's own code, so they are converted here. The team IDs on the route's cards are those
 * that a challenge expects.
 */
namespace Vantrel.Server;

/// <summary>The world tour: its countries, the teams on the way through each, and matches against them.</summary>
sealed class WorldTourArea : Area
{
    public WorldTourArea(World world) : base(world)
    {
        On(ApiHelper.WorldTourCountriesList).Answer(Countries);
        On((int id, bool isAimed) => ApiHelper.WorldTourCountryTeamsList(id, isAimed)).Answer(Route);
        // The challenge itself refuses unknown and locked teams, so nothing is checked here.
        On(ApiHelper.CreateWorldTourMatch).Answer((manager, id) => new ChallengeRequestData { MatchId = World.WorldTour.Challenge(manager, id).Id });
    }

    WorldTourData Countries(Manager manager)
    {
        // Comes before the locks are worked out, so that any stars it records count in this
        // answer.
        World.FiveOverMatches.PayLeftBehind(manager);
        return new()
        {
            CountriesData =
            [
                .. Enumerable.Range(0, TourTeam.Countries).Select(country => new WorldTourCountry
                {
                    Id = country + 1, Rank = country + 1, CountryName = TourTeam.NameOf(country),
                    IsCountryLocked = !WorldTour.IsOpen(manager, TourTeam.In(country, 1)), IsCountryConquered = WorldTour.IsConquered(manager, country),
                }),
            ],
        };
    }

    WorldTourRouteData Route(Manager manager, int countryId, bool isAimed)
    {
        int country = countryId - 1;
        // Must precede the calls below, which take the country as an index: with eight countries,
        // IDs 1 to 8 pass.
        if (country < 0 || country >= TourTeam.Countries) throw new Refusal("The tour doesn't go there.");
        // A country is as open as its first team. The second country's is number 10, so it needs
        // ten entries in the list of stars.
        if (!WorldTour.IsOpen(manager, TourTeam.In(country, 1))) throw new Refusal(Refusals.CountryIsClosed);
        World.FiveOverMatches.PayLeftBehind(manager);
        int size = World.Sixes.SizeOf(ClubOf(manager), isAimed);
        // Full rewards, as if no star had been earned yet. The third country pays reputation at
        // double rate: 20, 30 and 50.
        string[] rewards = [.. Enumerable.Range(1, WorldTour.MostStars).Select(stars => Format.Money(WorldTour.Reward(country, stars)))];
        return new()
        {
            CountryName = TourTeam.NameOf(country),
            HasCashReward = WorldTour.PaysMoney(country),
            CreditsReward = WorldTour.GlintcoinsOfACountry,
            OneStarFinance = rewards[0], TwoStarsFinance = rewards[1], ThreeStarsFinance = rewards[2],
            OneStarMrp = rewards[0], TwoStarsMrp = rewards[1], ThreeStarsMrp = rewards[2],
            TeamsData = [.. Enumerable.Range(1, TourTeam.OfACountry).Select(rank => Card(manager, TourTeam.In(country, rank), size))],
        };
    }

    WorldTourRouteTeam Card(Manager manager, TourTeam team, int size)
    {
        var club = team.ClubFor(ClubOf(manager));
        // The side may be strengthened against a far stronger club, so these stars depend on the
        // manager's club and on the size.
        var (aims, stars) = (team.Aims, Sixes.StarsOf(World.WorldTour.SideOf(team, ClubOf(manager), size)));
        int won = WorldTour.StarsOf(manager, team);
        // Rewards for more stars than already won are only the difference. With one star in the
        // first country, they are 8,000, 4,000 and 12,000.
        return new()
        {
            Id = club.Id, Rank = team.Rank, Name = club.Name, ClubLogoUrl = club.Logo,
            IsTeamLocked = !WorldTour.IsOpen(manager, team), Stars = won,
            Rewards = [.. Enumerable.Range(1, WorldTour.MostStars).Select(more => Format.Money(WorldTour.Reward(team.Country, more, more > won ? won : 0)))],
            BattingStars = Rounding.WholeStars(stars.Batting), BowlingStars = Rounding.WholeStars(stars.Bowling),
            OneStarText = $"{aims[0]}", TwoStarsText = $"{aims[1]}", ThreeStarsText = $"{aims[2]}",
            DescriptionText = team.Style.Words,
            TargetMessage = team.IsChasedAtHalfTime switch
            {
                true => $"{team.Style.Words} They have batted: you chase.",
                false => $"{team.Style.Words} You have batted: they chase.",
                null => "",
            },
        };
    }
}
