using System.Text.Json;
using System.Text.Json.Nodes;

namespace Vantrel.Server;

/// <summary>What a club takes along when it moves to another server, as servers store it. What is believed of it there, <see cref="Arrivals"/> say.</summary>
sealed class ClubPapers
{
    /// <summary>The time and the season of the world in which they were written.</summary>
    public long At;
    public int Season;

    public Manager Manager = new();
    public Club Club = new();

    /// <summary>In the order of the club's list.</summary>
    public List<Cricketer> Players = [];
    public List<CoachCard> CoachCards = [];
    public List<Construction> Works = [];
    public List<SpecialOffer> Offers = [];

    /// <summary>The line-ups that its manager keeps.</summary>
    public List<KeptOrder> Lineups = [];

    /// <summary>Null for a text that isn't any club's papers.</summary>
    public static ClubPapers? Read(string text)
    {
        try
        {
            var papers = JsonNode.Parse(text);
            if (papers?["Manager"] is JsonObject manager) LooseFields.Gather(manager);
            return papers == null ? null : Json.CreateFromJson<ClubPapers>(papers.ToJsonString());
        }
        catch (Exception fault) when (fault is JsonException or InvalidOperationException or FormatException or ArgumentException)
        {
            return null;
        }
    }

    /// <summary>The record with which every new manager comes, and these papers in it.</summary>
    public static UserOfflineData Write(Manager manager, World world)
    {
        var club = world.Clubs[manager.ClubId];
        var own = Json.CreateFromJson<Manager>(manager.EncodeToJson(brief: true));
        own.Sessions = [];
        var players = world.Loans.OwnOf(club).ToList();
        // who hasn't decided about a recruit keeps the jersey that has called him
        if (world.Scouts.Waiting(manager) is { IsFromTrip: false } recruit) own.Scouting.Of(recruit.Rarity).Shirts++;
        var papers = new ClubPapers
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
            PlayersList = papers.Players.ConvertAll(player => PlayerCards.Create(player, club, world.Now)),
            FoundedAt = manager.JoinedAt, Papers = papers.EncodeToJson(brief: true),
        };
        record.SetBattingAndBowlingStrength();
        return record;
    }
}
