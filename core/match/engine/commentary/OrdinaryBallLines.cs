namespace Vantrel.Core;

/// <summary>
/// Commentary for balls that are neither boundaries nor wickets, made up of a stroke and its result. The runs are shown next to the text, so the
/// lines needn't mention them. Regions run from fine leg round to third man, as for a right-hander.
/// </summary>
static class OrdinaryBallLines
{
    public static readonly string[][] Places = [["fine leg"], ["midwicket", "square leg"], ["mid-on"], ["mid-off"], ["cover", "point"], ["third man"]];

    public static readonly string[][] Strokes =
    [
        [
            "Glanced", "Tickled", "Turned off the hip", "Helped round the corner", "Nudged fine", "Paddled", "Brushed off the pads", "Flicked late",
            "Swept fine", "Deflected fine", "Tucked away", "Whipped off the toes",
        ],
        [
            "Clipped", "Worked away", "Whipped", "Pulled", "Flicked", "Turned", "Swept", "Rolled off the wrists", "Swung to leg", "Nudged square",
            "Tucked off the hip", "Hit across the line", "Pulled along the ground", "Worked with the angle",
        ],
        [
            "Pushed", "Driven", "Eased", "Punched", "Hit hard", "Stroked", "Knocked down the ground", "Pressed forward", "Pushed off the back foot",
            "Driven on the up", "Patted back", "Bunted", "Played with a straight bat", "Driven off the toes",
        ],
        [
            "Driven", "Pushed", "Stroked", "Drilled", "Caressed", "Eased", "Timed sweetly", "Played straight", "Driven off a good length", "Checked",
            "Middled", "Punched down the ground", "Pushed with soft hands", "Driven from the crease",
        ],
        [
            "Cut", "Punched", "Driven", "Slapped", "Carved", "Steered", "Forced off the back foot", "Chopped", "Driven square", "Cut off the stumps",
            "Sliced", "Driven with the wrists", "Thrashed", "Pushed into the off side",
        ],
        [
            "Dabbed", "Guided", "Steered", "Run down late", "Deflected", "Angled away", "Cut very late", "Off the outside edge", "Opened up behind square",
            "Slid off the face", "Played with an open face", "Glided",
        ],
    ];

    /// <summary>
    /// Strokes for matches in which the manager chooses the shot. Each region has only one shot: a glance, a pull, a drive or a late cut.
    /// </summary>
    public static readonly string[][] AimedStrokes =
    [
        ["Glanced", "Glanced fine", "Glanced off the pads"], ["Pulled", "Pulled along the ground", "Pulled hard"],
        ["Driven", "Driven on the up", "Driven off the toes"], ["Driven", "Driven straight", "Driven off a good length"],
        ["Driven", "Driven with the wrists", "Driven off the front foot"], ["Cut late", "Cut very late", "Cut fine"],
    ];

    /// <summary>Phrases for the result of the stroke, by the number of runs.</summary>
    public static readonly string[][] Ends =
    [
        [
            " to {place}.", ", straight to {place}.", ", but {place} is there.", ", and {place} pounces.", ", but not past {place}.",
            ". {place} cuts it off.", ", right at {place}.", ". {place} gets down to it.", ", and {place} is in the way.", ", too close to {place}.",
            ". {place} dives and stops it.", ", a good stop by {place}.", ", and {place} throws it back.", ". They think about it, and stay.",
            ". {mate} says no.", ". {mate} sends him back.", ", and {place} is quick enough.", ", and nobody moves.", ". {place} dares them to run.",
            ", and {place} leaves no gap.", ". {bowler} likes that.", ", and {bowler} nods.", ". Tight from {bowler}.", ", where {place} waits.",
            ". Nothing doing.", ", and {place} shuts the door.", ". {batsman} shakes his head.", ". {batsman} had hoped for more.",
            ". Good ball.", ". {bowler} gives him no room.", ", and {place} earns a clap.", ". {batsman} can't get it away.",
            ". {place} knew it was coming.", ". {bowler} asks for more of that.",
        ],
        [
            ", and they cross.", " to {place}, and they are through.", ", wide enough of {place}.", ". {mate} is off at once.", ", a run all the way.",
            ", and they are home before {place} throws.", ", and {place} tidies up.", " into the gap.", ", short of {place}.", ". Easy running.",
            ", and well called.", ". They steal it from {place}.", " to {place}, who takes his time.", ". {batsman} gives {mate} the strike.",
            ", and {mate} gets his turn.", ". {place} throws, but they are home.", ", and no risk taken.", ". He wanted another, {mate} didn't.",
            ". Nobody says a word, both run.", ". {batsman} trots across.", ", just wide of {place}.", ", and {place} keeps it to that.",
            ". {mate} has to hurry.", ". The board keeps moving.", ". {place} looks up too late.", ", and {place} lets them have it.",
            ". {batsman} is happy with that.", ", and {bowler} can live with it.", ". A word, a nod, a run.", ", and {place} has to come in for it.",
            ". {bowler} looks at {place}.", ", and they jog it.",
        ],
        [
            " past {place}. They come back.", ", and they turn at once.", ". Hard running!", " into the gap, and back they come.",
            ". {place} has far to run.", ". {mate} calls him back for more.", ", and the throw goes to the wrong end.",
            " wide of {place}. No doubt in their minds.", ". {batsman} slides his bat in.", ". Quick feet beat {place}.",
            ", and the throw from {place} is late.", ". {batsman} and {mate} know each other's legs.", ", and {place} is made to work.",
            ". They test {place}, and win.", ". {bowler} waits for a throw that comes too late.", ", and they want it more than {place}.",
        ],
        [
            ". It stops a yard inside the rope.", ", and {place} drags it back in.", ". All run, and {mate} is out of breath.", ", a long chase for {place}.",
            ". {place} saves the boundary, not the runs.", ", and they keep on running.",
        ],
    ];

    public static readonly string[]
        Wide =
        [
            "Too wide to reach.", "{bowler} loses his line.", "{batsman} lets it go, and the umpire stretches his arms.", "Down the leg side, and a gift.",
            "{bowler} has to bowl that one again.", "Way outside off.", "The keeper dives. {bowler} apologises.", "{bowler} tries too hard.",
            "It slips out of his hand.", "{batsman} could only have reached it with a broom.",
        ],
        Missed =
        [
            "No bat on that one.", "Past the bat of {batsman}.", "{bowler} beats him.", "Through to the keeper.", "Too good for {batsman}.",
            "{bowler} holds his head: so close!",
        ],
        Bye =
        [
            "Past the bat, past the keeper, and they run.", "The keeper misses it, and they are off.", "Nobody touches it: a run all the same.",
            "It squeezes under the gloves.", "{batsman} misses, the keeper too.", "The keeper will hear about that one.",
        ],
        Dropped =
        [
            "Dropped! {batsman} can breathe again.", "In the air, in his hands, and out again!", "{bowler} can't believe it: that was a catch.",
            "Put down! {batsman} looks up to heaven.", "The easiest of catches, dropped. {bowler} turns away.", "Dropped! A life for {batsman}.",
            "{bowler} had his arms up already. Dropped!", "Spilled! That could cost them.",
        ],
        Misfield =
        [
            "{place} lets it through.", "Straight through {place}, and they run on.", "{place} takes his eye off it.", "A gift from {place}.",
            "{place} fumbles, and {bowler} fumes.", "{place} has to turn and chase his own mistake.", "Butter fingers at {place}.",
            "{batsman} had given up on that one. So had {place}.",
        ],
        Saved =
        [
            "Full length by {place}: that saves runs.", "{place} throws himself at it, and keeps it in.", "{place} flies, and the crowd is on its feet.",
            "That was past everybody but {place}.", "{bowler} owes {place} a drink.", "What a dive by {place}!",
            "{batsman} counts a boundary. {place} doesn't.", "Dirt on his shirt, runs in the bank: well done, {place}.",
        ];
}
