using System.Text.Json.Serialization;

namespace Vantrel.Server;

/// <summary>
/// The youth scouting data that is stored for each manager: jerseys and talent points of each rarity, scout points, and
/// where the scout is.
/// </summary>
sealed class ScoutBook : IManagerData
{
    public const int Rarities = 3;
    public const int PointsPerJersey = 1000;
    public const int MaxTalent = 1000;

    // limits for a club from another server: it can't bring more than a new manager gets in the first few days
    const int MaxImportedJerseys = 5;
    const int MaxImportedPoints = 30;

    public ScoutGains Common = new();
    public ScoutGains Rare = new();
    public ScoutGains Epic = new();
    public ScoutWishes Wishes = new();

    /// <summary>
    /// Scout points by skill. Managers find them in power-ups, and then have to collect them. Only collected points
    /// count for the next search.
    /// </summary>
    [JsonPropertyName("Points")]
    public ScoutSkillPoints FoundPoints = new();

    [JsonPropertyName("Sure")]
    public ScoutSkillPoints CollectedPoints = new();

    /// <summary>The real day of the scout's last search at home, or 0 if there hasn't been one.</summary>
    [JsonPropertyName("LookedOn")]
    public int LastSearchDay;

    /// <summary>The country in which the scout's latest journey began, or 0 for home.</summary>
    public int CountryId;

    /// <summary>The destination of the scout's latest journey, or 0 for home.</summary>
    [JsonPropertyName("TravelsTo")]
    public int DestinationId;

    /// <summary>When the scout arrives, and when he can search again, in world time.</summary>
    public long ArrivesAt,
        RestsUntil;

    /// <param name="rarity">From 1 (common) to 3 (epic).</param>
    public ScoutGains GainsOf(int rarity) =>
        rarity switch
        {
            1 => Common,
            2 => Rare,
            3 => Epic,
            _ => throw new Refusal("There is no such rarity."),
        };

    public static string NameOf(int rarity) =>
        rarity switch
        {
            1 => "Common",
            2 => "Rare",
            _ => "Epic",
        };

    /// <summary>Keeps what the manager has collected. The scout starts at home, and rested.</summary>
    public IManagerData Import(ImportContext context)
    {
        var book = new ScoutBook
        {
            Common = Limit(Common),
            Rare = Limit(Rare),
            Epic = Limit(Epic),
            LastSearchDay = context.LimitDay(LastSearchDay),
        };
        foreach (var skill in Skill.All)
        {
            book.FoundPoints.Add(skill, context.LimitAmount(FoundPoints.Of(skill), atMost: MaxImportedPoints));
            book.CollectedPoints.Add(skill, Math.Clamp(CollectedPoints.Of(skill), 0, ScoutTrips.MaxPoints));
        }
        return book;

        ScoutGains Limit(ScoutGains gains) =>
            new()
            {
                Jerseys = context.LimitAmount(gains.Jerseys, atMost: MaxImportedJerseys),
                JerseyPoints = Math.Clamp(gains.JerseyPoints, 0, PointsPerJersey - 1),
                Talent = Math.Clamp(gains.Talent, 0, MaxTalent),
            };
    }
}

/// <summary>
/// The manager's jerseys and talent points of one rarity. Each jersey calls a young player, and talent points make the
/// next one better.
/// </summary>
sealed class ScoutGains
{
    [JsonPropertyName("Shirts")]
    public int Jerseys;
    public int Talent;

    /// <summary>The points collected towards the next jersey.</summary>
    [JsonPropertyName("ShirtPoints")]
    public int JerseyPoints;

    public void AddJerseyPoints(int points)
    {
        JerseyPoints += points;
        Jerseys += JerseyPoints / ScoutBook.PointsPerJersey;
        JerseyPoints %= ScoutBook.PointsPerJersey;
    }

    /// <returns>The points that were over the limit and haven't been added.</returns>
    public int AddTalent(int points)
    {
        int added = Math.Min(points, ScoutBook.MaxTalent - Talent);
        Talent += added;
        return points - added;
    }

    /// <summary>
    /// Adds talent points and jersey points. Talent points that exceed the limit are converted into jersey points.
    /// </summary>
    /// <returns>The points of each kind that were added.</returns>
    public (int Talent, int JerseyPoints) AddAll(int talent, int jerseyPoints)
    {
        const int JerseyPointsPerTalentPoint = 2;
        int excessTalent = AddTalent(talent);
        jerseyPoints += excessTalent * JerseyPointsPerTalentPoint;
        AddJerseyPoints(jerseyPoints);
        return (talent - excessTalent, jerseyPoints);
    }
}

sealed partial class Manager
{
    public ScoutBook Scouting = new();
}
