/*
 * Stores a club's data with the values a new club starts from; PlayerIds are keys into
 * world.Cricketers, and Bank.Pay changes Money together with its log.
 */
namespace Vantrel.Server;

sealed class Club : Entity
{
    public string Name = "";
    public int ManagerId;
    public int LeagueId;

    /// <summary>"logo_" and a number.</summary>
    public string Logo = "";
    public int JerseyType;
    public int CountryId, RegionId;
    public string Region = "";
    public bool HasMoved;
    public long Money;
    public int Seats = 2500;
    public int Fans = 1000;

    /// <summary>On the five-over ladder.</summary>
    public int Rating = Ladder.StartRating;
    public List<int> PlayerIds = [];
}
