using System.Text.RegularExpressions;

namespace Vantrel.Server;

/// <summary>
/// Takes in managers with the clubs that they have founded in the game. What the game reports is only a wish: names are
/// checked, and no player comes in better than a new club's can be.
/// </summary>
sealed partial class Newcomers(World world)
{
    const int Eleven = 11, MostPlayers = 13, Money = 500_000, Reputation = 10;
    const int Youngest = 17 * Player.days_a_year, Oldest = 30 * Player.days_a_year;
    const float StarsOfRecruits = 1.5f;

    /// <summary>The skill index that the best player may have, the second best and so on; a player won in the first auction comes extra.</summary>
    static readonly int[] limits = [10_000, 6_500, 3_500, 3_500, 3_000, 3_000, 2_500, 2_500, 2_500, 2_500, 2_500, 2_500, 2_500];
    const int LimitOfWonPlayer = 32_000;

    readonly Squads squads = new(world);

    [GeneratedRegex(@"^\p{L}[\p{L}\p{M}'. -]{1,40}\z")]
    private static partial Regex PersonName();

    /// <summary>The new manager, whose club takes the place of a computer's in the last division.</summary>
    public Manager TakeIn(UserOfflineData record)
    {
        var details = record.user_details;
        if (Places.Region(details.country_id, details.region, details.region_name) is not { } region)
            throw new Refusal("Please select your region!");
        string name = world.Names.TakeForManager(details.user_name, owner: null);
        string club_name = world.Names.TakeForClub(details.team_name, owner: null);

        var club = new Leagues(world).GiveAway();
        var manager = world.Managers.Change(world.Managers[club.ManagerId]);
        manager.IsComputer = false;
        manager.Name = name;
        manager.Reputation = Reputation;
        manager.JoinedAt = world.Clock.Unix;
        manager.TookOverAt = world.Now;
        manager.FiveOvers = new() { Season = world.Calendar.Season };

        club.Name = club_name;
        club.Logo = $"logo_{Number(details.logo_number, 1, Leagues.Crests)}";
        club.JerseyType = Number(details.selected_jersey_number, 0, Leagues.Jerseys - 1);
        (club.CountryId, club.RegionId, club.Region) = (region.country_id, region.id, region.name);
        club.Money = Money;
        club.Rating = Ladder.StartRating;
        TakeIn(record.players_list, club);
        return manager;
    }

    void TakeIn(List<Player> players, Club club)
    {
        foreach (int id in club.PlayerIds.ToList()) squads.Leave(club, world.Cricketers[id]);

        var own = players.Take(MostPlayers).Select(player => (player.is_bought_from_fake_auction, Cricketer: Create(player, club)))
            .OrderByDescending(player => Ratings.SkillIndex(player.Cricketer)).ToList();
        int won = own.FindIndex(player => player.is_bought_from_fake_auction);
        int place = 0;
        for (int i = 0; i < own.Count; i++)
        {
            int limit = i == won ? LimitOfWonPlayer : limits[place++], index = Ratings.SkillIndex(own[i].Cricketer);
            if (index > limit) own[i].Cricketer.ScaleSkills(MathF.Sqrt((float)limit / index));
            squads.Join(club, own[i].Cricketer);
        }
        while (club.PlayerIds.Count < Eleven) squads.Recruit(club, StarsOfRecruits);
        squads.NumberJerseys(club);
    }

    Cricketer Create(Player player, Club club)
    {
        var region = Places.Region(player.country_id, player.region_id, player.region) ?? Places.Region(club.CountryId, club.RegionId, club.Region)!;
        var skills = player.player_skills;
        return new()
        {
            Name = PersonName().IsMatch(player.name) ? player.name : PlayerNames.getRandomPlayerName(region.id, world.Dice),
            CountryId = region.country_id,
            RegionId = region.id,
            Region = region.name,
            BornAt = world.Now - Math.Clamp(player.age, Youngest, Oldest) * (long)WorldClock.Day,
            IsLeftHanded = player.batting_style == "Left-hand",
            BowlingStyle = Core.BowlingStyle.Code(player.bowling_style) == "" ? "Right-arm medium" : player.bowling_style,
            Fielding = Points(skills.fielding),
            Keeping = Points(skills.wicket_keeping),
            BattingSeam = Points(skills.batting_seam),
            BattingSpin = Points(skills.batting_spin),
            BowlingMain = Points(skills.bowling_main),
            BowlingVariation = Points(skills.bowling_variation),
            Experience = Math.Min(Points(player.experience), 7500),
        };
    }

    // the game knows levels only: the middle of each counts
    static int Points(string level) => 1000 * SkillScale.Value(level) + 500;

    static int Number(string digits, int least, int most) => int.TryParse(digits, out int number) ? Math.Clamp(number, least, most) : least;
}
