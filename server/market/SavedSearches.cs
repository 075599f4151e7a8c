using System.Text.Json.Nodes;
using System.Text.Json.Serialization;

namespace Vantrel.Server;

/// <summary>
/// Stores what each manager has searched the market for: the latest search in the list of auctions, and the three
/// searches of the transfer guru.
/// </summary>
sealed class SavedSearches(World world)
{
    public const int GuruSearches = 3;

    /// <summary>
    /// The <see cref="SavedSearch.Number"/> of the search in the list of auctions. The transfer guru's searches have
    /// the numbers 1 to 3.
    /// </summary>
    const int AuctionListPlace = 0;

    /// <summary>Returns a copy of the saved criteria, which the caller can change. Empty if none are saved.</summary>
    public TransferCriteria Of(Manager manager, int place = AuctionListPlace)
    {
        var wanted = Find(manager, place) is { } kept
            ? Json.CreateFromJson<TransferCriteria>(kept.Criteria.EncodeToJson())
            : new();
        wanted.CriteriaId = place;
        return wanted;
    }

    public void Save(Manager manager, TransferCriteria wanted, int place = AuctionListPlace)
    {
        wanted.CriteriaId = 0;
        if (Find(manager, place) is { } kept)
            world.SavedSearchTable.Remove(kept);
        if (wanted.IsInUse)
            world.SavedSearchTable.Add(
                new()
                {
                    ManagerId = manager.Id,
                    Number = place,
                    Criteria = wanted,
                }
            );
    }

    SavedSearch? Find(Manager manager, int place) =>
        world.SavedSearchesOf[manager.Id].Find(kept => kept.Number == place);

    /// <summary>Reads the criteria from one group of request fields: see <see cref="Fields.Group"/>.</summary>
    public static TransferCriteria Read(Fields fields, string group)
    {
        var json = new JsonObject(
            fields.Group(group).ToDictionary(field => field.Key, field => (JsonNode?)field.Value)
        );
        var wanted = Json.TryFromJson<TransferCriteria>(json.ToJsonString()) ?? new();
        wanted.BattingStyle = Math.Clamp(wanted.BattingStyle, 0, 2);
        wanted.BowlingStyle = Math.Clamp(wanted.BowlingStyle, 0, 2);
        return wanted;
    }
}

[StoredAs("KeptSearch")]
sealed class SavedSearch : Entity
{
    public int ManagerId;

    [JsonPropertyName("Place")]
    public int Number;

    [JsonPropertyName("Wanted")]
    public TransferCriteria Criteria = new();
}

sealed partial class World
{
    public Table<SavedSearch> SavedSearchTable => field ??= Table<SavedSearch>();
    public Index<int, SavedSearch> SavedSearchesOf => field ??= SavedSearchTable.IndexBy(kept => kept.ManagerId);
    public SavedSearches SavedSearches => field ??= Component<SavedSearches>();
}
