/*
 * Explains pitches to managers in three questions and answers. Prices and divisions are filled in
 * from the constants of Stadiums and Pyramid, so they follow when those change.
 */
namespace Vantrel.Server;

/// <summary>
/// The gain of two matches in a hundred is plain text, and so is the rule that an own pitch lasts
/// until the season ends. Whoever changes the effect of pitches, or Stadiums.PassSeason, must also
/// change these words.
/// </summary>
sealed class PitchManual()
    : ManualSection(
        ManualTopic.Pitch,
        "The pitch",
        "pitch",
        place: 180,
        (
            "Who does my pitch help?",
            "A flat pitch helps batsmen, a green one seamers, and a crumbling one spinners. That goes for both sides! Choose the one that suits your squad "
                + "better than the visitors'. If most of your bowlers are of one kind, the right pitch wins you about two more home matches in a hundred than the "
                + "wrong one. Others do the same, so look at their pitch before you choose who plays there."
        ),
        (
            "Is a new pitch worth the price?",
            $"It costs {Format.Money(Stadiums.BasePitchPrice)} in Division {Format.Roman(Pyramid.Divisions)}, and more in higher divisions, where wins earn more "
                + "money and more fans. If most of your bowlers are of one kind, it pays off in time. If you have some of each, keep the pitch you have."
        ),
        (
            "Can I have my own pitch?",
            $"Yes, once you reach Division {Format.Roman(Pyramid.Divisions)}. You decide who it helps, and how much, for "
                + $"{Quantity.Of(Stadiums.OwnPitchCost, "Glintcoin")}. It lasts until the season ends, but you'll hardly win more matches on it than on the best of "
                + "the others."
        )
    );
