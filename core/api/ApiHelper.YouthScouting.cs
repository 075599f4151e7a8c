/*
 * Builds the addresses for scouting and signing young players. Apart from sending a scout abroad,
 * the operations take no arguments and consist of a bare path. getUrl copies paths letter for
 * letter, so their differing capitals reach the server as written here.
 */
namespace Vantrel.Core;

public static partial class ApiHelper
{
    public static Address scoutCoolDownByPass() => new("/YouthScout/ByPassScoutCoolDown");
    public static Address collectSkillPointsUrl() => new("/YouthScout/CollectPendingScoutSkillPoints");
    public static Address YouthScoutPageUrl() => new("/YouthScout/NewIndex");
    public static Address pullScoutPlayerUrl() => new("/YouthScout/recruit");
    public static Address rejectYouthPlayerUrl() => new("/YouthScout/reject");
    public static Address sellThePlayerBackToTheSystem() => new("/YouthScout/sellThePlayerBackToTheSystem");
    public static Address signYouthPlayerUrl() => new("/YouthScout/sign");

    public static Address saveScoutPreferencesUrl() => new("/youth/savePreferences");
    public static Address sendScoutAbroad(int country_id) => new("/youth/sendScoutToCountry", ("country_id", country_id));
    /// <summary>
    /// Yields the same path and parameter as sendScoutAbroad, so a change to one has to be made in
    /// the other to keep them alike.
    /// </summary>
    public static Address sendScoutAbroadUrl(int country_id) => new("/youth/sendScoutToCountry", ("country_id", country_id));

    public static Address buyaPlayerFromStore() => new("/youthScout/buyaPlayerFromStore");
}
