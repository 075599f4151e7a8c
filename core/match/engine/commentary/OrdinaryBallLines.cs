namespace Vantrel.Core;

/// <summary>
/// Commentary for balls that are neither boundaries nor wickets, made up of a stroke and its result. The runs are shown
/// next to the text, so the lines needn't mention them. Regions run from fine leg round to third man, as for a
/// right-hander.
/// </summary>
static class OrdinaryBallLines
{
    public static readonly string[][] Places =
    [
        ["fine leg"],
        ["midwicket", "square leg"],
        ["mid-on"],
        ["mid-off"],
        ["cover", "point"],
        ["third man"],
    ];

    public static readonly string[][] Strokes =
    [
        [
            "Glanced",
            "Tickled",
            "Turned off the hip",
            "Helped round the corner",
            "Nudged fine",
            "Paddled",
            "Brushed off the pads",
            "Flicked late",
            "Swept fine",
            "Deflected fine",
            "Tucked away",
            "Whipped off the toes",
        ],
        [
            "Clipped",
            "Worked away",
            "Whipped",
            "Pulled",
            "Flicked",
            "Turned",
            "Swept",
            "Rolled off the wrists",
            "Swung to leg",
            "Nudged square",
            "Tucked off the hip",
            "Hit across the line",
            "Pulled along the ground",
            "Worked with the angle",
        ],
        [
            "Pushed",
            "Driven",
            "Eased",
            "Punched",
            "Hit hard",
            "Stroked",
            "Knocked down the ground",
            "Prodded",
            "Pushed off the back foot",
            "Driven on the up",
            "Patted back",
            "Bunted",
            "Played with a straight bat",
            "Driven off the toes",
        ],
        [
            "Driven",
            "Pushed",
            "Stroked",
            "Drilled",
            "Caressed",
            "Eased",
            "Timed sweetly",
            "Played straight",
            "Driven off a good length",
            "Tapped",
            "Middled",
            "Punched down the ground",
            "Pushed with soft hands",
            "Driven from the crease",
        ],
        [
            "Cut",
            "Punched",
            "Driven",
            "Slapped",
            "Carved",
            "Steered",
            "Forced off the back foot",
            "Chopped",
            "Driven square",
            "Cut off the stumps",
            "Sliced",
            "Driven with the wrists",
            "Thrashed",
            "Pushed into the off side",
        ],
        [
            "Dabbed",
            "Guided",
            "Steered",
            "Run down late",
            "Deflected",
            "Angled away",
            "Cut very late",
            "Off the outside edge",
            "Squeezed behind square",
            "Slid off the face",
            "Played with an open face",
            "Glided",
        ],
    ];

    /// <summary>
    /// Strokes for matches in which the manager chooses the shot. Each region has only one shot: a glance, a pull, a
    /// drive or a late cut.
    /// </summary>
    public static readonly string[][] AimedStrokes =
    [
        ["Glanced", "Glanced fine", "Glanced off the pads"],
        ["Pulled", "Pulled along the ground", "Pulled hard"],
        ["Driven", "Driven on the up", "Driven off the toes"],
        ["Driven", "Driven straight", "Driven off a good length"],
        ["Driven", "Driven with the wrists", "Driven off the front foot"],
        ["Cut late", "Cut very late", "Cut fine"],
    ];

    /// <summary>Phrases for the result of the stroke, by the number of runs.</summary>
    public static readonly string[][] Ends =
    [
        [
            " to {place}.",
            ", straight to {place}.",
            ", but {place} is there.",
            ", and {place} pounces.",
            ", but not past {place}.",
            ". {place} cuts it off.",
            ", right at {place}.",
            ". {place} gets down to it.",
            ", and {place} is in the way.",
            ", too close to {place}.",
            ". {place} dives and stops it.",
            ", well stopped by {place}.",
            ", and {place} throws it back.",
            ". They think better of it.",
            ". {mate} says no.",
            ". {mate} sends him back.",
            ", but {place} is too quick.",
            ", and nobody moves.",
            ". {place} dares them to run.",
            ", but {place} leaves no gap.",
            ". {bowler} likes that.",
            ", and {bowler} nods.",
            ". Tight from {bowler}.",
            ". {place} was waiting.",
            ". Nothing doing.",
            ", and {place} shuts the door.",
            ". {batsman} shakes his head.",
            ". {batsman} had hoped for more.",
            ". Good ball.",
            ". {bowler} gives him no room.",
            ", and {place} earns applause.",
            ". {batsman} can't get it away.",
            ". {place} knew it was coming.",
            ". More of that, {bowler}.",
        ],
        [
            ", and they cross.",
            " to {place}, and they're through.",
            ", wide enough of {place}.",
            ". {mate} says yes.",
            ". Always a single there.",
            ", and they're home before {place} throws.",
            ", and {place} tidies up.",
            " into the gap.",
            ", short of {place}.",
            ". Easy running.",
            ", and well called.",
            ". They steal one from {place}.",
            " to {place}, who takes his time.",
            ". {batsman} gives {mate} the strike.",
            ", and {mate} gets his turn.",
            ". {place} throws, but they're home.",
            ", no risk taken.",
            ". He wanted another, {mate} didn't.",
            ". No call needed.",
            ". {batsman} trots through.",
            ", just wide of {place}.",
            ", and {place} keeps it to one.",
            ". {mate} has to hurry.",
            ". The scoreboard keeps ticking.",
            ". {place} looks up too late.",
            ", and {place} lets them run.",
            ". {batsman} is happy with that.",
            ", and {bowler} can live with that.",
            ". A word, a nod, a run.",
            ", and {place} has to come in for it.",
            ". {bowler} glares at {place}.",
            ". A gentle jog.",
        ],
        [
            " past {place}. Back for two.",
            ", and they turn for two.",
            ". Hard running!",
            " into the gap, and back they come.",
            ". {place} has to chase.",
            ". {mate} calls him back for more.",
            ", and the throw goes to the wrong end.",
            " wide of {place}. No doubt in their minds.",
            ". {batsman} slides his bat in.",
            ". Quick feet beat {place}.",
            ", and the throw from {place} is late.",
            ". {batsman} and {mate} run as one.",
            ", and {place} is made to work.",
            ". They take on {place}'s arm, and win.",
            ". {bowler} waits for a throw that comes too late.",
            ", and {place} can't stop the second run.",
        ],
        [
            ". It stops a yard inside the rope.",
            ", and {place} drags it back in.",
            ". All run, and {mate} is out of breath.",
            ", a long chase for {place}.",
            ". {place} saves a run on the rope.",
            ", and they keep on running.",
        ],
    ];

    public static readonly string[] Wide =
    [
        "Too wide to reach.",
        "{bowler} loses his line.",
        "{batsman} lets it go, and out go the umpire's arms.",
        "Down the leg side: a free run.",
        "{bowler} has to bowl that one again.",
        "Way outside off.",
        "The keeper dives. {bowler} apologises.",
        "{bowler} tries too hard.",
        "It slips out of his hand.",
        "{batsman} would need a broom to reach that.",
    ];
    public static readonly string[] Missed =
    [
        "No bat on that one.",
        "Past {batsman}'s bat.",
        "{bowler} beats him.",
        "Through to the keeper.",
        "Too good for {batsman}.",
        "So close! {bowler} groans.",
    ];
    public static readonly string[] Bye =
    [
        "Past the bat, past the keeper, and they run.",
        "The keeper misses it, and they're off.",
        "Nobody touches it, but they run all the same.",
        "It squeezes under the gloves.",
        "{batsman} and the keeper both miss.",
        "The keeper will hear about that one.",
    ];
    public static readonly string[] LegBye =
    [
        "Off the pad, and they steal a leg bye.",
        "No bat, all pad, one run.",
        "It thuds into the pad and rolls away: a leg bye.",
        "{bowler} appeals, the batsmen run.",
        "Off the thigh pad, and {mate} calls him through.",
        "A leg bye, and a bruise to go with it.",
    ];
    public static readonly string[] Dropped =
    [
        "Dropped! {batsman} can breathe again.",
        "In the air, in his hands, and out again!",
        "{bowler} can't believe it: that was a sitter.",
        "Put down! {batsman} looks to the heavens.",
        "The easiest of catches, and it's down. {bowler} turns away.",
        "Dropped! A life for {batsman}.",
        "{bowler} already had his arms up. Dropped!",
        "Spilled! That could cost them.",
    ];
    public static readonly string[] Misfield =
    [
        "{place} lets it through.",
        "Straight through {place}, and they run.",
        "{place} takes his eye off it.",
        "A gift from {place}.",
        "{place} fumbles, and {bowler} fumes.",
        "{place} has to turn and chase his own mistake.",
        "Butterfingers at {place}.",
        "{batsman} had given up on that one. So had {place}.",
    ];
    public static readonly string[] Saved =
    [
        "{place} dives full length: runs saved.",
        "{place} throws himself at it, and keeps it in.",
        "{place} flies, and the crowd is on its feet.",
        "That was past everybody but {place}.",
        "{bowler} owes {place} a drink.",
        "What a dive by {place}!",
        "{batsman} thinks it's four. {place} doesn't.",
        "Mud on his shirt, and runs saved: well done, {place}.",
    ];
}
