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
    const int AuctionListNumber = 0;

    /// <summary>Returns a copy of the saved criteria, which the caller can change. Empty if none are saved.</summary>
    public TransferCriteria CriteriaOf(Manager manager, int number = AuctionListNumber)
    {
        var search = Find(manager, number);
        var criteria = search == null ? new() : Json.CreateFromJson<TransferCriteria>(search.Criteria.EncodeToJson());
        criteria.CriteriaId = number;
        return criteria;
    }

    /// <summary>Replaces a saved search. If no criteria are in use, the search is only deleted.</summary>
    public void Save(Manager manager, TransferCriteria criteria, int number = AuctionListNumber)
    {
        criteria.CriteriaId = 0;
        if (Find(manager, number) is { } previous)
            world.SavedSearchTable.Remove(previous);
        if (!criteria.IsInUse)
            return;
        world.SavedSearchTable.Add(
            new()
            {
                ManagerId = manager.Id,
                Number = number,
                Criteria = criteria,
            }
        );
    }

    SavedSearch? Find(Manager manager, int number) =>
        world.SavedSearchesOf[manager.Id].Find(search => search.Number == number);

    /// <summary>Reads the criteria from one group of request fields: see <see cref="Fields.ReadGroup"/>.</summary>
    public static TransferCriteria Read(Fields fields, string group)
    {
        var json = new JsonObject();
        foreach (var (key, value) in fields.ReadGroup(group))
            json.Add(key, value);
        var criteria = Json.TryFromJson<TransferCriteria>(json.ToJsonString()) ?? new();
        // 0 stands for any style, 1 and 2 for those between which managers can choose
        criteria.BattingStyle = Math.Clamp(criteria.BattingStyle, 0, 2);
        criteria.BowlingStyle = Math.Clamp(criteria.BowlingStyle, 0, 2);
        return criteria;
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
    public Index<int, SavedSearch> SavedSearchesOf => field ??= SavedSearchTable.IndexBy(search => search.ManagerId);
    public SavedSearches SavedSearches => field ??= Component<SavedSearches>();
}
