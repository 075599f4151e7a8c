using System.Text.Json.Nodes;

namespace Vantrel.Server;

/// <summary>
/// Stores what each manager has searched the market for: the latest search in the list of auctions, and the three searches of the transfer guru.
/// </summary>
sealed class SavedSearches(World world)
{
    public const int GuruSearches = 3;

    /// <summary>The <see cref="KeptSearch.Place"/> of the search in the list of auctions. The transfer guru's searches have places 1 to 3.</summary>
    const int AuctionListPlace = 0;

    /// <summary>Returns a copy of the criteria that the caller can change, or empty criteria if nothing is stored.</summary>
    public FavoriteTransferCriteria Of(Manager manager, int place = AuctionListPlace)
    {
        var wanted = Find(manager, place) is { } kept ? Json.CreateFromJson<FavoriteTransferCriteria>(kept.Wanted.EncodeToJson()) : new();
        wanted.CriteriaId = place;
        return wanted;
    }

    public void Save(Manager manager, FavoriteTransferCriteria wanted, int place = AuctionListPlace)
    {
        wanted.CriteriaId = 0;
        if (Find(manager, place) is { } kept) world.KeptSearchTable.Remove(kept);
        if (wanted.InUse) world.KeptSearchTable.Add(new() { ManagerId = manager.Id, Place = place, Wanted = wanted });
    }

    KeptSearch? Find(Manager manager, int place) => world.KeptSearchesOf[manager.Id].Find(kept => kept.Place == place);

    /// <summary>Reads the criteria from one group of a request's fields.</summary>
    public static FavoriteTransferCriteria Read(Fields fields, string group)
    {
        var json = new JsonObject(fields.Group(group).ToDictionary(field => field.Key, field => (JsonNode?)field.Value));
        var wanted = Json.TryFromJson<FavoriteTransferCriteria>(json.ToJsonString()) ?? new();
        (wanted.BattingStyle, wanted.BowlingStyle) = (Math.Clamp(wanted.BattingStyle, 0, 2), Math.Clamp(wanted.BowlingStyle, 0, 2));
        return wanted;
    }
}

sealed class KeptSearch : Entity
{
    public int ManagerId, Place;
    public FavoriteTransferCriteria Wanted = new();
}

sealed partial class World
{
    public Table<KeptSearch> KeptSearchTable => field ??= Table<KeptSearch>();
    public Index<int, KeptSearch> KeptSearchesOf => field ??= KeptSearchTable.IndexBy(kept => kept.ManagerId);
    public SavedSearches SavedSearches => field ??= Component<SavedSearches>();
}
