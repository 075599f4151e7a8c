/*
 * Holds one set of transfer market filters and turns it into request parameters. Bounds lists the
 * fields that searching and saving have in common, under a group name that its caller picks.
 * appendToQueryParams uses it for a search and adds the traits, while FormFields uses it for
 * saving. InUse compares the JSON of this object with that of a new one, so the initial values of
 * the fields also define what counts as unfiltered.
 */
namespace Vantrel.Core;

/// <summary>What a manager looks for on the transfer market.</summary>
public sealed class FavoriteTransferCriteria
{
    /// <summary>
    /// Neither parameter list contains this number, so it reaches a request only if the caller adds
    /// it.
    /// </summary>
    public int criteria_id;
    public string sort_skill = "ends_at";
    public int region_id;
    public int batting_style;
    public int bowling_style;
    public int form_min;
    public int fitness_min;
    public int experience_min;
    /// <summary>
    /// Prices and ages start at -1, while the skill minimums start at 0. Bounds passes a -1 on like
    /// any other number instead of leaving the field out.
    /// </summary>
    public int active_price_min = -1;
    public int active_price_max = -1;
    public int age_min = -1;
    public int age_max = -1;
    public int age_days_min = -1;
    public int age_days_max = -1;
    public int batting_seam_min;
    /// <summary>
    /// The skill ranges start at 0 to 20. Changing an initial value here also changes what InUse
    /// compares with.
    /// </summary>
    public int batting_seam_max = 20;
    public int batting_spin_min;
    public int batting_spin_max = 20;
    public int bowling_main_min;
    public int bowling_main_max = 20;
    public int bowling_variation_min;
    public int bowling_variation_max = 20;
    public int wicket_keeper_min;
    public int wicket_keeper_max = 20;
    public int fielding_min;
    public int fielding_max = 20;

    /// <summary>The chosen traits, joined by commas.</summary>
    public string player_characteristic_types = "";

    /// <summary>Whether anything differs from what a manager starts with.</summary>
    public bool InUse => this.encodeToJSON() != new FavoriteTransferCriteria().encodeToJSON();

    /// <summary>
    /// Extends the caller's own list and returns that same list, so a second call with it would add
    /// every parameter again. Here sort_skill and region_id have no group prefix, unlike in
    /// FormFields.
    /// </summary>
    public List<Parameter> appendToQueryParams(List<Parameter> query_params)
    {
        query_params.AddRange(
        [
            ("sort_skill", sort_skill), ("region_id", region_id),
            .. Bounds("filters"), ("filters[player_characteristic_types]", player_characteristic_types),
        ]);
        return query_params;
    }

    /// <summary>The form in which criteria are saved; traits are not saved.</summary>
    public List<Parameter> FormFields() =>
    [
        ("FavoriteTransferCriteria[sort_skill]", sort_skill), ("FavoriteTransferCriteria[region_id]", region_id),
        .. Bounds("FavoriteTransferCriteria"),
    ];

    /// <summary>
    /// Puts the group in front of each field name: "filters" gives "filters[age_min]". A field
    /// added here goes into both the search and the saved form.
    /// </summary>
    Parameter[] Bounds(string group) =>
    [
        ($"{group}[batting_style]", batting_style),
        ($"{group}[bowling_style]", bowling_style),
        ($"{group}[active_price_min]", active_price_min),
        ($"{group}[active_price_max]", active_price_max),
        ($"{group}[experience_min]", experience_min),
        ($"{group}[form_min]", form_min),
        ($"{group}[fitness_min]", fitness_min),
        ($"{group}[age_min]", age_min),
        ($"{group}[age_max]", age_max),
        ($"{group}[age_days_min]", age_days_min),
        ($"{group}[age_days_max]", age_days_max),
        ($"{group}[batting_seam_min]", batting_seam_min),
        ($"{group}[batting_seam_max]", batting_seam_max),
        ($"{group}[batting_spin_min]", batting_spin_min),
        ($"{group}[batting_spin_max]", batting_spin_max),
        ($"{group}[bowling_main_min]", bowling_main_min),
        ($"{group}[bowling_main_max]", bowling_main_max),
        ($"{group}[bowling_variation_min]", bowling_variation_min),
        ($"{group}[bowling_variation_max]", bowling_variation_max),
        ($"{group}[wicket_keeper_min]", wicket_keeper_min),
        ($"{group}[wicket_keeper_max]", wicket_keeper_max),
        ($"{group}[fielding_min]", fielding_min),
        ($"{group}[fielding_max]", fielding_max),
    ];
}
