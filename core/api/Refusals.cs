namespace Vantrel.Core;

/// <summary>
/// Error messages for requests that the rules don't allow. Pages show them instead of sending such a request. If the
/// server gets one anyway, it answers with the same message.
/// </summary>
public static class Refusals
{
    public const string TooLittleMoney = "You don't have enough club money!";
    public const string OnlyForMembers = "This feature is available to Corvalants only";
    public const string TextMissing = "Content cannot be empty!";
    public const string NoPlayerWanted = "Say what kind of player you need!";

    /// <summary>Messages about the manager's account and club.</summary>
    public const string InvalidEmail = "Please enter a valid e-mail address!";
    public const string PasswordsDiffer = "Passwords don't match!";
    public const string OnlyInSeasonBreak = "Enabled only during the season break!";
    public const string ClubAlreadyThere = "Your team is already based there.";
    public const string NoIssueType = "Select issue type";
    public const string NoIssue = "Enter issue";
    public const string SamePitch = "You already have this pitch.";

    /// <summary>Messages about players.</summary>
    public const string PlayerAlreadyThere = "He already lives there.";
    public const string RenameNotAllowed = "You can't rename this player now!";
    public const string AuctionIsOver = "This auction has ended.";
    public const string FocusIsSet = "Somebody has already trained for this match, so the focus can't be changed.";
    public const string TrainingIsFull = "All training places for this match are taken.";
    public const string NoGymSlots = "You will have more gym sessions soon. Come back then!";
    public const string FitnessAtMaximum = "Maximum fitness level reached";
    public const string CoachCostsTooMuch = "You don't have enough club money to train your player!";
    public const string NoMoreCoachCards = "You can't use any more coach cards on this skill this season.";

    /// <summary>Messages about matches.</summary>
    public const string MembersHaveMorePlans = "You need to be a Corvalant to see more options!";
    public const string OnlyResultIsKnown = "Only the result of this match was recorded.";
    public const string CountryIsClosed = "Progress through the world tour to unlock this country!";
    public const string TourTeamIsClosed = "Defeat the previous opponent to unlock this team!";
    public const string NoPoll = "There is no active poll right now";
    public const string NoFantasySquad = "Please select your fantasy squad first";
    public const string ThirdSquadIsClosed = "Fill up squads A and B to access squad C";

    /// <summary>Messages about rewards.</summary>
    public const string KitIsFull = "Open your kit first: it's full";
    public const string GoalIsCollected = "You've already collected the points for this goal";
    public const string NoSwaps = "No swaps remaining";
    public const string TooFewPowerUps = "Not enough power-ups";

    /// <summary>Explains why a club can't spend all the money that it has.</summary>
    public static string ReservedForBids(long promised) =>
        $"You have bid {Format.Money(promised)} for players. That money is held until you're outbid.";

    public static string BidTooLow(long next) => $"The next bid has to be at least {Format.Number(next)}.";

    /// <summary>
    /// The reason why a player can't be put up for sale at a price, or empty if he can. The highest price is rounded
    /// down in the message, so that the server still accepts it if the player's worth has fallen a little in the
    /// meantime.
    /// </summary>
    public static string WhyNotSellFor(long price, long worth)
    {
        const int MaxTimesWorth = 5;
        const int RoundingStep = 10_000;
        if (price < ClubRules.MinAskingPrice)
            return $"The minimum price is {Format.Number(ClubRules.MinAskingPrice)}.";

        long maxPrice = MaxTimesWorth * worth + RoundingStep;
        if (price <= maxPrice)
            return "";
        long roundedMaxPrice = maxPrice / RoundingStep * RoundingStep;
        return $"The maximum price is {Format.Number(roundedMaxPrice)}.";
    }

    public static string PasswordTooShort =>
        $"Your password needs at least {SettingsData.MinPasswordLength} characters.";

    public static string NoMoreYouths => $"You have purchased all {ClubRules.MaxYouthPurchases} young players";

    /// <param name="level">The required manager level. It equals the player's number of stars.</param>
    public static string LevelTooLow(int level) =>
        $"You need to be level {level} or above to be able to purchase {level}-star players";

    public static string PlayerAtAcademy(string player) =>
        $"{player} is at the academy. Finish his training there, and he can play.";

    public static string TooFewGlintcoins(int price, int held) =>
        $"This costs {Quantity.Of(price, "Glintcoin")}, but you only have {held}.";

    /// <param name="what">A kind of player in a fantasy eleven, such as "bowlers".</param>
    public static string TooMany(int most, string what) => $"Cannot select more than {most} {what}";

    public static string ClubAlreadyBeaten(string club) => $"{club} have already been beaten. Pick somebody else!";

    public static string FriendsUnavailable(string network) => $"Your friends on {network} can't be loaded right now.";
}
