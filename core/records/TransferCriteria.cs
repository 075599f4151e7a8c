/*
 * Holds a manager's search criteria and writes them as parameters for a search or for saving.
 * CreateBoundFields lists the fields that both requests share, and AppendToQueryParams and
 * CreateFormFields add the sort order and region around it. IsInUse and HasFilters compare the
 * JSON of this object with that of a fresh one. If only SortOrder has changed, IsInUse is true but
 * HasFilters is false, because its fresh object takes over the same SortOrder.
 */
using System.Text.Json.Serialization;

namespace Vantrel.Core;

/// <summary>A manager's search criteria for the transfer market.</summary>
[StoredAs("FavoriteTransferCriteria")]
public sealed class TransferCriteria
{
    /// <summary>The prefixes of the form fields: one for a search, and one for saving the criteria.</summary>
    public const string SearchGroup = "filters";
    /// <summary>
    /// Becomes part of each field name in the save request, as in
    /// "FavoriteTransferCriteria[region_id]", so changing it changes what the server receives.
    /// </summary>
    public const string SaveGroup = "FavoriteTransferCriteria";

    /// <summary>
    /// Isn't among the parameters of either request.
    /// </summary>
    public int CriteriaId;

    /// <summary>
    /// The JSON name and the name in both requests are "sort_skill", whatever the C# field is
    /// called.
    /// </summary>
    [JsonPropertyName("sort_skill")]
    public string SortOrder = "ends_at";
    public int RegionId;
    public int BattingStyle;
    public int BowlingStyle;
    public int FormMin;
    public int FitnessMin;
    public int ExperienceMin;
    /// <summary>
    /// Prices are 64-bit, unlike the other bounds, so a limit above 2147483647 can be held. The -1
    /// with which prices and ages start is sent as it stands, not left out.
    /// </summary>
    public long ActivePriceMin = -1;
    public long ActivePriceMax = -1;
    public int AgeMin = -1;
    public int AgeMax = -1;
    public int AgeDaysMin = -1;
    public int AgeDaysMax = -1;
    public int BattingSeamMin;
    /// <summary>
    /// Each skill range starts at 0 to 20. These initial values also serve as the defaults for
    /// IsInUse and HasFilters, so a changed one shifts both results.
    /// </summary>
    public int BattingSeamMax = 20;
    public int BattingSpinMin;
    public int BattingSpinMax = 20;
    public int BowlingMainMin;
    public int BowlingMainMax = 20;
    public int BowlingVariationMin;
    public int BowlingVariationMax = 20;
    public int WicketKeeperMin;
    public int WicketKeeperMax = 20;
    public int FieldingMin;
    public int FieldingMax = 20;

    /// <summary>The chosen traits, joined by commas.</summary>
    [JsonPropertyName("player_characteristic_types")]
    public string TraitTypes = "";

    /// <summary>Whether any criterion differs from its default.</summary>
    public bool IsInUse => this.EncodeToJson() != new TransferCriteria().EncodeToJson();

    /// <summary>Whether any criterion other than the sort order differs from its default.</summary>
    public bool HasFilters => this.EncodeToJson() != new TransferCriteria { SortOrder = SortOrder }.EncodeToJson();

    /// <summary>
    /// Adds to the list that it is given and returns the same list, which allows chaining. Calling
    /// it twice on one list would send each parameter twice.
    /// </summary>
    public List<Parameter> AppendToQueryParams(List<Parameter> queryParams)
    {
        // The sort order and region go without a prefix in a search, while the bounds and traits
        // stand inside the "filters" group. When saving, CreateFormFields puts all its fields
        // inside the group.
        queryParams.AddRange([
            ("sort_skill", SortOrder),
            ("region_id", RegionId),
            .. CreateBoundFields(SearchGroup),
            ($"{SearchGroup}[player_characteristic_types]", TraitTypes),
        ]);
        return queryParams;
    }

    /// <summary>The form fields for saving the criteria. Traits aren't saved.</summary>
    public List<Parameter> CreateFormFields() =>
        [
            ($"{SaveGroup}[sort_skill]", SortOrder),
            ($"{SaveGroup}[region_id]", RegionId),
            .. CreateBoundFields(SaveGroup),
        ];

    /// <summary>
    /// The group is the text before the bracket: SearchGroup gives "filters[form_min]" and
    /// SaveGroup gives "FavoriteTransferCriteria[form_min]". A new bound must be added here to
    /// reach either request.
    /// </summary>
    Parameter[] CreateBoundFields(string group) =>
        [
            ($"{group}[batting_style]", BattingStyle),
            ($"{group}[bowling_style]", BowlingStyle),
            ($"{group}[active_price_min]", ActivePriceMin),
            ($"{group}[active_price_max]", ActivePriceMax),
            ($"{group}[experience_min]", ExperienceMin),
            ($"{group}[form_min]", FormMin),
            ($"{group}[fitness_min]", FitnessMin),
            ($"{group}[age_min]", AgeMin),
            ($"{group}[age_max]", AgeMax),
            ($"{group}[age_days_min]", AgeDaysMin),
            ($"{group}[age_days_max]", AgeDaysMax),
            ($"{group}[batting_seam_min]", BattingSeamMin),
            ($"{group}[batting_seam_max]", BattingSeamMax),
            ($"{group}[batting_spin_min]", BattingSpinMin),
            ($"{group}[batting_spin_max]", BattingSpinMax),
            ($"{group}[bowling_main_min]", BowlingMainMin),
            ($"{group}[bowling_main_max]", BowlingMainMax),
            ($"{group}[bowling_variation_min]", BowlingVariationMin),
            ($"{group}[bowling_variation_max]", BowlingVariationMax),
            ($"{group}[wicket_keeper_min]", WicketKeeperMin),
            ($"{group}[wicket_keeper_max]", WicketKeeperMax),
            ($"{group}[fielding_min]", FieldingMin),
            ($"{group}[fielding_max]", FieldingMax),
        ];
}
