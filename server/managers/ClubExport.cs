using System.Text.Json;
using System.Text.Json.Nodes;

namespace Vantrel.Server;

/// <summary>
/// The data that a club takes to another server, in the format in which servers store it. <see cref="ClubImporter"/>
/// decides how much of it to trust.
/// </summary>
sealed class ClubExport
{
    /// <summary>When the data was exported, in the old server's world time.</summary>
    public long At;

    /// <summary>The season on the old server when the club was exported.</summary>
    public int Season;

    public Manager Manager = new();
    public Club Club = new();

    /// <summary>The club's own players, excluding borrowed ones.</summary>
    public List<Cricketer> Players = [];
    public List<CoachCard> CoachCards = [];
    public List<Construction> Works = [];
    public List<SpecialOffer> Offers = [];

    /// <summary>The line-ups that the manager has saved, except those for single matches.</summary>
    public List<SavedLineup> Lineups = [];

    /// <summary>Parses an exported club. Returns null if the text is malformed.</summary>
    public static ClubExport? Parse(string text)
    {
        try
        {
            var json = JsonNode.Parse(text);
            if (json?["Manager"] is JsonObject manager)
                ManagerFieldsMigration.Apply(manager);
            return json == null ? null : Json.CreateFromJson<ClubExport>(json.ToJsonString());
        }
        catch (Exception fault)
            when (fault is JsonException or InvalidOperationException or FormatException or ArgumentException)
        {
            return null;
        }
    }

    /// <summary>
    /// Creates the form with which the manager signs up on the new server. Its
    /// <see cref="OfflineClubData.ExportedClubJson"/> contains the exported club.
    /// </summary>
    public static OfflineClubData CreateForm(Manager manager, World world)
    {
        var club = world.Clubs[manager.ClubId];
        var export = Create(manager, club, world);
        var record = new OfflineClubData
        {
            FoundingDetails = new()
            {
                TeamName = club.Name,
                UserName = manager.Name,
                CountryId = club.CountryId,
                RegionId = club.RegionId,
                RegionName = club.Region,
                LogoNumber = club.Logo["logo_".Length..],
                ShirtType = $"{club.ShirtType}",
                ManagerLevel = Reputations.LevelOf(manager),
            },
            CurrentUserData = ManagerSummaries.Create(manager, world),
            PlayersList = export.Players.ConvertAll(player => PlayerCards.Create(player, club, world)),
            FoundedAt = manager.JoinedAt,
            ExportedClubJson = export.EncodeToJson(brief: true),
        };
        record.SetBattingAndBowlingStrength();
        return record;
    }

    static ClubExport Create(Manager manager, Club club, World world) =>
        new()
        {
            At = world.Now,
            Season = world.Calendar.Season,
            Manager = CopyWithoutPrivateData(manager, world),
            Club = club,
            Players = [.. world.Loans.OwnedBy(club)],
            CoachCards = world.CoachCards.CardsOf(manager),
            Works = world.ConstructionsOf[club.Id],
            Offers = world.SpecialOffersOf[manager.Id],
            Lineups = world.SavedLineupsOf[club.Id].FindAll(kept => kept.MatchId == 0),
        };

    /// <summary>
    /// Copies a manager without what other servers have no use for: their sessions, their device, and the profile, which
    /// may contain their full name and their college.
    /// </summary>
    static Manager CopyWithoutPrivateData(Manager manager, World world)
    {
        var copy = Json.CreateFromJson<Manager>(manager.EncodeToJson(brief: true));
        copy.Sessions = [];
        copy.Device = "";
        copy.Profile = new() { Preferences = copy.Profile.Preferences };
        // a recruit whom the manager has neither signed nor rejected isn't exported, so the jersey that was spent on
        // him is refunded
        if (world.Scouts.WaitingRecruitOf(manager) is { IsFromTrip: false } recruit)
            copy.Scouting.GainsOf(recruit.Rarity).Jerseys++;
        return copy;
    }
}
