using System.Text.Json.Serialization;

namespace Vantrel.Core;

/// <summary>The data for setting a line-up, either for one match or as the default.</summary>
public sealed class SetOrderPageData : ResponseDataModel
{
    public List<Player> Players = [];

    /// <summary>The name of the player who is missing from the list because he is at the academy, or empty if there is none.</summary>
    public string Student = "";

    /// <summary>Advice on the players who should be in the saved line-up but aren't.</summary>
    public string Advice = "";

    /// <summary>The players who should be in the saved line-up but aren't, best first.</summary>
    public List<int> Missed = [];
    public string StadiumName = "";
    public string PitchType = "";

    /// <summary>The percentages that the pitch adds to batting, seam and spin bowling; negative if it reduces them.</summary>
    public int BattingBoostPercentage, SeamBoostPercentage, SpinBoostPercentage;

    /// <summary>The types of default line-ups that can be saved.</summary>
    public List<DefaultMatchOrderType> DefaultMatchOrderTypes = [];
    public List<Player> OpponentBowlingOrderData = [], OpponentBattingOrderData = [];
    public string OpponentMatchPowerplayString = "";

    /// <summary>The line-ups for batting first and for bowling first.</summary>
    public MatchOrder MatchOrder = new(), SecondBattingMatchOrder = new();

    /// <summary>The type of the default line-up that the order was copied from; empty if there was none.</summary>
    public string DefaultOrderType = "";

    /// <summary>Whether the page suggests saving the order only for this match, and not as a default.</summary>
    public bool IsForThisMatchAlone;
    public bool CanCurrentUserSetBatSecondLineup;
    public string MatchType = "";
    public bool ShowLoadFromDefaultOptions;

    /// <summary>Whether the manager can refresh the squad's form once without being a member.</summary>
    public bool CanTryFormRefresh;

    /// <inheritdoc cref="PlayerListPage.HasRefreshedForm"/>
    public bool HasRefreshedForm;
    public bool CanSetAggressionOrder;
    public bool CanChooseSecondaryAggressionValue;
    public List<DefaultMatchOrderType> AvailableLoadFromDefaultOptions = [];
    public string InfoText = "";
    public string OpponentTeamName = "";
    public string OpponentLogoUrl = "";
    public string OpponentJerseyType = "";
    public int TimeLeftToSetMatchOrder;
    public bool CanSetAggressionForSecondBattingLineup;
}

/// <summary>A type of default line-up, such as the one for cups or for crumbling pitches.</summary>
public sealed class DefaultMatchOrderType : DataModel
{
    public string Type = "";
    public string Label = "";

    public override string ToString() => Label;
}

/// <summary>One of the manager's default line-ups.</summary>
public sealed class DefaultMatchOrderData : ResponseDataModel
{
    public MatchOrder MatchOrder = new(), SecondBattingMatchOrder = new();
    public string DefaultOrderType = "";
}

/// <summary>The response to saving a line-up.</summary>
public sealed class SetOrderResponse : PreparationResponse
{
    public bool GotoMatchPage;
    public bool IsFirstQualifierMatch;
}

/// <summary>The weekly refresh of the squad's form.</summary>
public sealed class PlayersFormRefreshData : ResponseDataModel
{
    public bool ShowBuyCorvalant;
    public bool ShowResetButton;
    public string RefreshLimitString = "";
    public long WeekStartTimestamp, WeekEndTimestamp;
    public string DisplayString = "";

    [JsonIgnore] public string WeekStart => Date(WeekStartTimestamp);
    [JsonIgnore] public string WeekEnd => Date(WeekEndTimestamp);

    static string Date(long seconds) =>
        DateTimeOffset.FromUnixTimeSeconds(seconds).ToLocalTime().ToString("ddd dd MMM", System.Globalization.CultureInfo.CurrentCulture);
}
