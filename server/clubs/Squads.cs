/*
 * Creates cricketers at random around a wanted number of stars, and keeps the club's PlayerIds in
 * step with the world's Cricketers table. Fill, Replace and Recruit choose a role and an age, let
 * Create roll the player, and pass him to Join, which stores him. Fill and Replace then call
 * NumberJerseys, which needs the players to be in the club already. After Recruit, that call is
 * left to the caller.
 */
namespace Vantrel.Server;

/// <summary>Makes up players, and lets them join clubs and leave.</summary>
sealed class Squads(World world)
{
    const int Year = Player.days_a_year * WorldClock.Day;

    /// <summary>
    /// Pick draws from these entries, so a style that is listed twice comes up more often.
    /// </summary>
    static readonly string[] seam =
    [
        "Right-arm fast", "Right-arm fast medium", "Right-arm fast medium", "Right-arm medium", "Right-arm medium",
        "Left-arm fast", "Left-arm fast medium", "Left-arm medium",
    ];

    static readonly string[] spin =
        ["Off break", "Off break", "Leg break", "Leg break googly", "Slow left-arm orthodox", "Slow left-arm chinaman"];

    // what the players of a squad are good at
    const string Roles = "BBBBBKKAAWWWWWW";

    /// <summary>A whole squad for a club.</summary>
    /// <param name="stars">What its players have on average in what they are best at.</param>
    public void Fill(Club club, float stars)
    {
        foreach (char role in Roles) Join(club, Create(club, role, stars, world.Dice.Between(18, 34)));
        NumberJerseys(club);
    }

    /// <summary>Somebody young for somebody who has retired.</summary>
    public void Replace(Club club, Cricketer retired, float stars)
    {
        // Guesses the role from the skills, as Create doesn't store it. Keepers get full keeping
        // and others 6% of it, so half of the better of batting and bowling separates them: 4000
        // against 1700 is a keeper, 240 against 2000 isn't. All-rounders are replaced by batsmen
        // or bowlers.
        char role = retired.Keeping > Math.Max(retired.BattingSeam, retired.BowlingMain) / 2 ? 'K'
            : retired.BattingSeam > retired.BowlingMain ? 'B' : 'W';
        Leave(club, retired);
        Join(club, Create(club, role, stars, world.Dice.Between(17, 21)));
        NumberJerseys(club);
    }

    public void Recruit(Club club, float stars) => Join(club, Create(club, 'A', stars, world.Dice.Between(18, 28)));

    public void Join(Club club, Cricketer player)
    {
        player.ClubId = club.id;
        club.PlayerIds.Add(world.Cricketers.Add(player).id);
    }

    /// <summary>
    /// Deletes the player from the world too, so his ID no longer finds anybody.
    /// </summary>
    public void Leave(Club club, Cricketer player)
    {
        club.PlayerIds.Remove(player.id);
        world.Cricketers.Remove(player);
    }

    public void NumberJerseys(Club club)
    {
        var players = club.PlayerIds.ConvertAll(id => world.Cricketers[id]);
        var taken = players.Select(player => player.JerseyNumber).ToHashSet();
        // 0 stands for no number yet; numbers already given stay.
        foreach (var player in players.Where(player => player.JerseyNumber == 0))
        {
            int number;
            // Add returns false for a taken number, so the roll repeats until a free one comes up.
            // It needs more numbers than players to end.
            do number = world.Dice.Between(1, 100); while (!taken.Add(number));
            world.Cricketers.Change(player).JerseyNumber = number;
        }
    }

    Cricketer Create(Club club, char role, float stars, int years)
    {
        var dice = world.Dice;
        var country = dice.Chance(0.85f) ? Places.Country(club.CountryId) : dice.Pick(Places.All);
        var region = dice.Pick(country.regions);
        bool spins = dice.Chance(0.4f);

        // the best years are from 24 to 31
        float age = years < 24 ? 1 - 0.05f * (24 - years) : years > 31 ? 1 - 0.04f * (years - 31) : 1;
        // The age factor is 1 - 0.05 * 6 = 0.7 at 18 and 1 - 0.04 * 3 = 0.88 at 34. The roll then
        // varies the result by about a fifth.
        float main = stars * age * Near(1, 0.2f);
        var player = new Cricketer
        {
            Name = PlayerNames.getRandomPlayerName(region.id, dice),
            CountryId = country.id,
            RegionId = region.id,
            Region = region.name,
            BornAt = world.Now - years * (long)Year - dice.Between(0, Year),
            IsLeftHanded = dice.Chance(0.3f),
            BowlingStyle = dice.Pick(spins ? spin : seam),
            Experience = Points((years - 17) * stars * Near(0.06f, 0.03f)),
            Form = dice.Between(2000, 5500),
            Fitness = dice.Between(3500, 5500),
            Fielding = Points(main * Near(0.6f, 0.25f)),
            Keeping = Points(main * (role == 'K' ? 1 : 0.06f)),
        };
        float batting = role switch { 'B' => 1, 'K' or 'A' => 0.85f, _ => 0.25f };
        float bowling = role switch { 'W' => 1, 'A' => 0.85f, 'B' => 0.2f, _ => 0.05f };
        player.BattingSeam = Points(main * batting * Near(1, 0.12f));
        player.BattingSpin = Points(main * batting * Near(1, 0.12f));
        // Ratings.Bowling weighs these two 0.8 to 0.2. Their middles give 0.8 * 1.05 + 0.2 * 0.7 =
        // 0.98, so a bowler's stars end up close to main.
        player.BowlingMain = Points(main * bowling * Near(1.05f, 0.05f));
        player.BowlingVariation = Points(main * bowling * Near(0.7f, 0.25f));
        return player;
    }

    float Near(float middle, float deviation) => middle + deviation * (2 * world.Dice.Part() - 1);

    /// <summary>
    /// Drops fractions and caps at MostPoints, so that Ratings.Level can't exceed SkillScale.Top.
    /// </summary>
    static int Points(float stars) => Math.Clamp((int)(1000 * stars), 0, Ratings.MostPoints);
}
