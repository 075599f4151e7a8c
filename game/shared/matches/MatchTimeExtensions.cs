using System.Globalization;

namespace Vantrel.Game;

/// <summary>Formats match times in the manager's time zone.</summary>
public static class MatchTimeExtensions
{
    /// <summary>Returns the local time, such as "18:30", and the day, such as "today".</summary>
    /// <param name="timestamp">In Unix seconds.</param>
    public static (string Text, string Note) DescribeTime(this GameManager game, long timestamp)
    {
        var moment = TimeZoneInfo.ConvertTime(DateTimeOffset.FromUnixTimeSeconds(timestamp), game.Clock.LocalTimeZone);
        int days = (moment.Date - game.Clock.GetLocalNow().Date).Days;
        string day = days switch
        {
            0 => "today",
            1 => "tomorrow",
            _ => moment.ToString("ddd d MMM", CultureInfo.InvariantCulture),
        };
        return (moment.ToString("HH:mm", CultureInfo.InvariantCulture), day);
    }
}
