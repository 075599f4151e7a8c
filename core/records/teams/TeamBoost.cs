namespace Vantrel.Core;

/// <summary>What lifts a team at a moment of a match.</summary>
public sealed class TeamBoost
{
    public TeamBoostDetails batting = new(), bowling = new();
}

/// <summary>-1 for no boost.</summary>
public sealed class TeamBoostDetails
{
    public int boost_type = -1, boost_percentage = -1;
}
