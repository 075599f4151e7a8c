namespace Vantrel.Core;

/// <summary>Commentary for balls that would have ended differently without a player's trait.</summary>
static class TraitLines
{
    /// <param name="Achieved">Lines for a boundary or a wicket that the trait brought about.</param>
    /// <param name="Prevented">Lines for a boundary or a wicket that the trait prevented.</param>
    readonly record struct Lines(string[] Achieved, string[] Prevented);

    static readonly Dictionary<string, Lines> all = new()
    {
        ["top_order"] = new(
            ["That's why he bats so early: he learnt that at the academy.", "An opener's stroke, learnt at the academy."],
            ["Anybody else nicks that. An academy opener doesn't.", "That gets most men out, but he has learnt to open."]),
        ["middle_order"] = new(
            ["He has learnt to build an innings, and to spot the bad ball.", "A builder's stroke: the academy teaches where the gaps are."],
            ["A builder won't give his wicket away to that one.", "Others get out there. He's learnt to stay in."]),
        ["lower_order"] = new(
            ["And he isn't even a batsman! The academy calls that a last stand.", "He has practised his last stand, and it shows."],
            ["The tail wags on: he has learnt to make a last stand.", "That gets a tailender out, unless he has been to the academy."]),
        ["dasher"] = new(
            ["A dasher loves these early overs. That stroke was pure academy.", "He has learnt to dash while the field is up."],
            ["He dares more than most, and gets away with it: a dasher.", "A wild one, but dashers learn how to miss."]),
        ["finisher"] = new(
            ["That's what a finisher is for.", "The last overs are his: he has learnt to finish."],
            ["The best ball of the over, and the finisher survives it.", "Others lose their heads now. A finisher has learnt not to."]),
        ["chaser"] = new(
            ["An academy chaser: a target brings out his best.", "He has learnt to chase, and it shows."],
            ["A chaser stays calm: anybody else would be walking back.", "He counts the runs and keeps his wicket, as chasers learn to."]),
        ["opening_overs"] = new(
            ["That's a new ball in hands that know how to use it.", "The academy's new-ball man strikes."],
            ["It had four written all over it, but he knows his new ball.", "The new ball does just enough: no boundary. He's learnt that."]),
        ["middle_overs"] = new(
            ["The squeeze has worked: that wicket was made at the academy.", "He has learnt to squeeze until somebody cracks."],
            ["No way through: he squeezes just as he was taught.", "Most bowlers go for four there. Not in his squeeze."]),
        ["death_overs"] = new(
            ["That yorker comes from the academy.", "Wickets at the death: that's what he went to the academy for."],
            ["A yorker, and nothing to hit. The academy teaches that.", "That was meant for the ropes, but nobody hits his yorker."]),
        ["wicket_hunter"] = new(
            ["The hunter bags the man who was well set.", "Well set, and gone: a hunter has learnt to wait for that."],
            ["The batsman is seeing it well, but the hunter gives him nothing.", "That was meant to be four. A hunter knows what set batsmen like."]),
        ["miser"] = new(
            ["The miser gives nothing, and takes a wicket.", "He makes them pay for every run, and that one cost a wicket."],
            ["The miser saves a boundary: every run counts now.", "He has learnt to give nothing away."]),
        ["partnership_breaker"] = new(
            ["The breaker does what he was taught: the pair is parted.", "A stand like that needs a breaker, and here he is."],
            ["They were about to cut loose, but he knows how to stop a pair.", "No boundary off the breaker: the pair has to wait."]),
    };

    public static string[] Of(MatchEvent ball) => all[ball.DecidedBy] is var lines && ball.IsWicketOrBoundary() ? lines.Achieved : lines.Prevented;
}
