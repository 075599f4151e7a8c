using System.Text.Json.Serialization;

namespace Vantrel.Core;

/// <summary>All that a manager needs to set his line-up for a match, or the one that he keeps.</summary>
public sealed class SetOrderPageData : ResponseDataModel
{
    public List<Player> Players = [];

    /// <summary>Whoever is missing among them because he is at the academy.</summary>
    public string Student = "";

    /// <summary>Who should play and doesn't, in the line-up as it is kept.</summary>
    public string Advice = "";

    /// <summary>All of whom that is true, the best first.</summary>
    public List<int> Missed = [];
    public string StadiumName = "";
    public string PitchType = "";

    /// <summary>What the pitch adds or takes, in percent.</summary>
    public int BattingBoostPercentage, SeamBoostPercentage, SpinBoostPercentage;

    /// <summary>The kinds of line-up that can be kept.</summary>
    public List<DefaultMatchOrderType> DefaultMatchOrderTypes = [];
    public List<Player> OpponentBowlingOrderData = [], OpponentBattingOrderData = [];
    public string OpponentMatchPowerplayString = "";

    /// <summary>For batting first, and for bowling first.</summary>
    public MatchOrder MatchOrder = new(), SecondBattingMatchOrder = new();

    /// <summary>The kept line-up from which the order comes.</summary>
    public string DefaultOrderType = "";

    /// <summary>Unless the manager says otherwise: it doesn't take the place of what he keeps for other matches.</summary>
    public bool IsForThisMatchAlone;
    public bool CanCurrentUserSetBatSecondLineup;
    public string MatchType = "";
    public bool ShowLoadFromDefaultOptions;

    /// <summary>He may refresh the squad's form once without being a member.</summary>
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

/// <summary>A kind of line-up that managers keep.</summary>
public sealed class DefaultMatchOrderType : DataModel
{
    public string Type = "";
    public string Label = "";

    public override string ToString() => Label;
}

/// <summary>A line-up that the manager keeps.</summary>
public sealed class DefaultMatchOrderData : ResponseDataModel
{
    public MatchOrder MatchOrder = new(), SecondBattingMatchOrder = new();
    public string DefaultOrderType = "";
}

/// <summary>A line-up has been saved.</summary>
public sealed class SetOrderResponse : PreparationAnswer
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
