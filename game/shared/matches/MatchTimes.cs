using System.Globalization;

namespace Vantrel.Game;

/// <summary>When managers can play each other, as they read it.</summary>
public static class MatchTimes
{
    /// <summary>The time of a moment, and its day.</summary>
    /// <param name="timestamp">In Unix seconds.</param>
    public static (string Text, string Note) WhenIs(this GameManager game, long timestamp)
    {
        var moment = TimeZoneInfo.ConvertTime(DateTimeOffset.FromUnixTimeSeconds(timestamp), game.Clock.LocalTimeZone);
        int days = (moment.Date - game.Clock.GetLocalNow().Date).Days;
        string day = days switch { 0 => "today", 1 => "tomorrow", _ => moment.ToString("ddd d MMM", CultureInfo.InvariantCulture) };
        return (moment.ToString("HH:mm", CultureInfo.InvariantCulture), day);
    }
}
