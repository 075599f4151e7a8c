/*
 * Describes a club's ground, the building work on it and the pitches to choose from. It is plain
 * data, except that ConstructionRequest words its own state and PitchType shortens its name. A
 * stadium starts with a request full of -1 and not with null, so test its values to see whether
 * anything is being built.
 */
using System.Globalization;

namespace Vantrel.Core;

public sealed class Stadium
{
    public int id;
    public int team_id;
    public string name = "";
    public int capacity;
    public string pitch_type = "";

    /// <summary>1 flat, 2 sporting, 3 green, 4 crumbling.</summary>
    public int pitch_type_id;
    public string pitch_description = "";
    public List<Match> recent_matches = [];
    public ConstructionRequest pending_construction_request = new();
}

/// <summary>Seats being added or removed; -1 throughout when nothing is built.</summary>
public sealed class ConstructionRequest : _ResponseDataModel
{
    public int seats_to_add = -1;
    public int seats_to_remove = -1;
    public int end_time = -1;

    /// <summary>
    /// Reads end_time as Unix seconds and shows it in the device's time zone, with English day and
    /// month names whatever its language. An idle request's -1 would give the last second before
    /// 1970 UTC, so check for it first.
    /// </summary>
    public string getEndTimeString() => DateTimeOffset.FromUnixTimeSeconds(end_time).ToLocalTime()
        .ToString("HH:mm ddd dd MMM yyyy", CultureInfo.InvariantCulture);

    public string getDescription()
    {
        // Seats to add are looked at first, so with both counts set only they are told. One count
        // must be at least 1 to give the sentence its subject.
        string work = seats_to_add >= 1 ? $"The construction of {seats_to_add} seats"
            : seats_to_remove >= 1 ? $"The removal of {seats_to_remove} seats"
            : "";
        return $"{work} is scheduled to be completed by {getEndTimeString()}(as per your phone's time)";
    }
}

/// <summary>A pitch to choose.</summary>
public sealed class PitchType
{
    public int id;
    public string name = "";
    public string description = "";

    public string toString() => name;

    /// <summary>
    /// "Green Wicket" becomes "Green"; a name without " Wicket" stays as it is.
    /// </summary>
    public string getTrimmedName() => name.Replace(" Wicket", "");
}

/// <summary>What a pitch of the manager's own adds, in percent.</summary>
public sealed class CustomPitch
{
    public int batting, seam, spin;
}
