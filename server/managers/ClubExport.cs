using System.Text.Json;
using System.Text.Json.Nodes;

namespace Vantrel.Server;

/// <summary>
/// The data that a club takes along to another server, in the form in which servers store it. <see cref="ClubImporter"/> decides how much of it is
/// believed there.
/// </summary>
sealed class ClubExport
{
    /// <summary>The time and the season of the old world when the papers were written.</summary>
    public long At;
    public int Season;

    public Manager Manager = new();
    public Club Club = new();

    /// <summary>The club's own players, in the order of its list.</summary>
    public List<Cricketer> Players = [];
    public List<CoachCard> CoachCards = [];
    public List<Construction> Works = [];
    public List<SpecialOffer> Offers = [];

    /// <summary>The line-ups that the manager has saved, without those for single matches.</summary>
    public List<KeptOrder> Lineups = [];

    /// <summary>Parses the papers of a club. Returns null if the text is malformed.</summary>
    public static ClubExport? Read(string text)
    {
        try
        {
            var papers = JsonNode.Parse(text);
            if (papers?["Manager"] is JsonObject manager) ManagerFieldsMigration.Apply(manager);
            return papers == null ? null : Json.CreateFromJson<ClubExport>(papers.ToJsonString());
        }
        catch (Exception fault) when (fault is JsonException or InvalidOperationException or FormatException or ArgumentException)
        {
            return null;
        }
    }

    /// <summary>Creates the record with which new managers sign up, and adds the papers of the manager's club to it.</summary>
    public static UserOfflineData Write(Manager manager, World world)
    {
        var club = world.Clubs[manager.ClubId];
        var own = Json.CreateFromJson<Manager>(manager.EncodeToJson(brief: true));
        own.Sessions = [];
        var players = world.Loans.OwnedBy(club).ToList();
        // a recruit about whom the manager hasn't decided stays behind, so the jersey that was spent on him is given back
        if (world.Scouts.WaitingRecruitOf(manager) is { IsFromTrip: false } recruit) own.Scouting.Of(recruit.Rarity).Shirts++;
        var export = new ClubExport
        {
            At = world.Now, Season = world.Calendar.Season, Manager = own, Club = club, Players = players,
            CoachCards = world.CoachCards.Of(manager), Works = world.ConstructionsOf[club.Id], Offers = world.SpecialOffersOf[manager.Id],
            Lineups = world.KeptOrdersOf[club.Id].FindAll(kept => kept.MatchId == 0),
        };
        var record = new UserOfflineData
        {
            UserDetails = new()
            {
                TeamName = club.Name, UserName = manager.Name, CountryId = club.CountryId, Region = club.RegionId, RegionName = club.Region,
                LogoNumber = club.Logo["logo_".Length..], SelectedJerseyNumber = $"{club.JerseyType}", ManagerLevel = Reputations.LevelOf(manager),
            },
            CurrentUserData = Summaries.Create(manager, world),
            PlayersList = export.Players.ConvertAll(player => PlayerCards.Create(player, club, world.Now)),
            FoundedAt = manager.JoinedAt, Papers = export.EncodeToJson(brief: true),
        };
        record.SetBattingAndBowlingStrength();
        return record;
    }
}
