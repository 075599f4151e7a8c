/*
 * Finds the commentary for a ball whose result was decided by a player's trait. The table maps the
 * ID of a trait to two lists, and Of uses the event's DecidedBy as the key, then picks a list by
 * whether the ball ended in a wicket or a boundary. The texts have no placeholders, so they can be
 * shown as they stand. The arrays are shared by all callers.
 */
namespace Vantrel.Core;

/// <summary>Commentary for balls that would have ended differently without a player's trait.</summary>
static class TraitLines
{
    /// <param name="Achieved">Lines for a boundary or a wicket that the trait brought about.</param>
    /// <param name="Prevented">Lines for a boundary or a wicket that the trait prevented.</param>
    readonly record struct Lines(string[] Achieved, string[] Prevented);

    /// <summary>
    /// The first six traits belong to batsmen, the other six to bowlers, and this decides what the
    /// two lists talk about. For a batsman, Achieved is about a boundary and Prevented about a
    /// wicket he escaped; for a bowler, Achieved is about a wicket and Prevented about a boundary
    /// he saved. Many lines also name the circumstances, such as the new ball, the last overs or a
    /// target, and would be wrong if the trait decided a ball at another time. A key entered twice
    /// wouldn't fail: the later entry would silently replace the earlier one.
    /// </summary>
    static readonly Dictionary<string, Lines> all = new()
    {
        ["top_order"] = new(
            [
                "That's why he bats at the top: the academy taught him to open.",
                "A proper opener's shot, straight out of the academy.",
            ],
            [
                "Anybody else nicks that. An academy opener doesn't.",
                "That gets most openers out, but he learnt his trade at the academy.",
            ]
        ),
        ["middle_order"] = new(
            [
                "He knows how to build an innings, and how to punish a bad ball.",
                "The academy taught him where to find the gaps.",
            ],
            [
                "A builder never throws his wicket away to a ball like that.",
                "Most batsmen get out to that. He has learnt to stay in.",
            ]
        ),
        ["lower_order"] = new(
            [
                "Who says tailenders can't bat? This is his last stand.",
                "He has practised his last stand, and it shows.",
            ],
            [
                "The tail wags on: he has learnt to make a last stand.",
                "That gets most tailenders out, but not one from the academy.",
            ]
        ),
        ["dasher"] = new(
            ["He's a dasher, and he loves these early overs.", "The first overs: that's when a dasher cashes in."],
            [
                "Dashers take risks, and this one knows how to get away with them.",
                "Anybody else is out to that. A dasher lives to hit another.",
            ]
        ),
        ["finisher"] = new(
            ["That's what a finisher is for.", "Give a finisher the last overs, and this is what you get."],
            [
                "The best ball of the over, and the finisher survives it.",
                "Others lose their heads in these overs. A finisher keeps his.",
            ]
        ),
        ["chaser"] = new(
            [
                "He's a chaser: a target brings out the best in him.",
                "The academy taught him how to chase. Here's the proof.",
            ],
            [
                "Anybody else would be walking back. A chaser stays calm.",
                "A chaser knows what he needs, and won't throw it away here.",
            ]
        ),
        ["opening_overs"] = new(
            ["Give him the new ball, and he knows what to do with it.", "The new-ball specialist strikes."],
            [
                "It had four written all over it, but the new ball moved just enough.",
                "Nobody takes liberties when he has the new ball.",
            ]
        ),
        ["middle_overs"] = new(
            [
                "The squeeze pays off, just as the academy taught him.",
                "He squeezes and squeezes until somebody cracks.",
            ],
            [
                "No way through: that's how to squeeze a batting side.",
                "Most bowlers go for four there. He just keeps squeezing.",
            ]
        ),
        ["death_overs"] = new(
            [
                "The academy taught him how to bowl the last overs.",
                "Wickets at the death: that's what he went to the academy for.",
            ],
            [
                "No boundary there: the last overs are his trade.",
                "That was meant for the rope, but he knows how to bowl at the death.",
            ]
        ),
        ["wicket_hunter"] = new(
            [
                "He hunts down set batsmen, and here's another one.",
                "Well set, and gone: a hunter waits for his chance.",
            ],
            [
                "The batsman is seeing it well, but the hunter gives him nothing.",
                "He wanted four there, but the hunter saw it coming.",
            ]
        ),
        ["miser"] = new(
            [
                "The miser gives nothing away, and takes a wicket as well.",
                "He makes them pay for every run, and that one cost a wicket.",
            ],
            ["The miser saves a boundary: every run counts now.", "You get nothing for free from a miser."]
        ),
        ["partnership_breaker"] = new(
            ["The breaker strikes, and the stand is over.", "A stand like that needs a breaker, and here he is."],
            [
                "They were ready to cut loose, but he knows how to tie a pair down.",
                "No boundary off the breaker, however well they're set.",
            ]
        ),
    };

    /// <summary>
    /// Call this only for a ball that a trait has decided. The result is the array in the table
    /// itself, not a copy, so a caller that changed it would change the commentary for the rest of
    /// the program's run.
    /// </summary>
    public static string[] Of(MatchEvent ball)
    {
        // The indexer throws if DecidedBy is null or isn't a key of the table, so a new trait that
        // can decide a ball needs an entry here. The next step needn't ask whose trait it was: if
        // "finisher" decided a ball that went for four, the batsman got his boundary, so Achieved
        // fits. If the same trait decided a ball without a boundary or a wicket, what it did was
        // keep him in, so Prevented fits. For "death_overs" a wicket leads to Achieved in the same
        // way.
        var lines = all[ball.DecidedBy];
        return ball.IsWicketOrBoundary() ? lines.Achieved : lines.Prevented;
    }
}
