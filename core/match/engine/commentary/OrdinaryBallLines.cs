/*
 * Holds the word tables and the usual fielding positions from which Narrator builds its
 * commentary. Narrator picks a table by what happened to the ball, and in nested tables a row by
 * region or by runs, then draws a line and replaces slots such as {batsman} or {place}. A stroke
 * and an end are joined with nothing between them, while Wide, Missed and the other flat tables
 * hold finished sentences. GetField supplies positions where Narrator has been given none. Static
 * fields are initialized from top to bottom, so a table made from others must stay below them.
 */
namespace Vantrel.Core;

/// <summary>
/// Commentary for balls that are neither boundaries nor wickets, made up of a stroke and its result. The runs are shown
/// next to the text, so the lines needn't mention them. Regions run from fine leg round to third man, as for a
/// right-hander.
/// </summary>
static class OrdinaryBallLines
{
    /// <summary>The fielders who usually stop the ball, by region.</summary>
    /// <param name="Close">Those who prevent a run.</param>
    /// <param name="Deep">Those who fetch the ball while the batsmen run.</param>
    /// <param name="Others">Those who are in neither list.</param>
    public sealed record Field(string[] Close, string[] Deep, params string[] Others)
    {
        /// <summary>
        /// Joined once, when the record is constructed, so a copy made using "with" and a new list
        /// would keep the old positions. Narrator treats these as the occupied positions when it
        /// looks for a fitting line. Names can occur more than once, as square leg does three times
        /// in powerplayField, so the length isn't the number of fielders.
        /// </summary>
        public readonly string[] Positions = [.. Close, .. Deep, .. Others];
    }

    // the fields that the ground shows in matches between clubs
    static readonly Field powerplayField = new(
        Close: ["square leg", "square leg", "mid-on", "mid-off", "cover", "point"],
        Deep: ["square leg", "deep midwicket", "mid-on", "mid-off", "cover", "third man"]
    );
    /// <summary>
    /// Close and Deep need one entry per region, because Narrator indexes them with the region that
    /// it gets from GetRegion. Region 2 without a run gives "the bowler", so ", but {place} is
    /// there." becomes ", but the bowler is there."; with a run, it gives "long-on". Extra cover is
    /// passed as one of the others: he counts as occupied, but is never picked as the usual fielder
    /// for a region.
    /// </summary>
    static readonly Field seamField = new(
        Close: ["square leg", "square leg", "the bowler", "mid-off", "point", "point"],
        Deep: ["fine leg", "deep midwicket", "long-on", "mid-off", "deep cover", "third man"],
        "extra cover"
    );
    /// <summary>
    /// The same name may stand in both lists if one man covers a region alone: a ball to region 0
    /// goes to short fine leg whether or not the batsmen run, and one to region 5 goes to point.
    /// Every name used here should be a position that can be occupied together with the others,
    /// since all of them end up in Positions.
    /// </summary>
    static readonly Field spinField = new(
        Close: ["short fine leg", "short fine leg", "midwicket", "extra cover", "point", "point"],
        Deep: ["short fine leg", "deep midwicket", "long-on", "long-off", "deep cover", "point"],
        "deep square leg"
    );

    /// <summary>The field for the current ball in a match between clubs.</summary>
    public static Field GetField(MatchInnings innings)
    {
        // Tested before the bowler, so a spinner who bowls in the powerplay gets this field too.
        // The answer depends on the state of the innings at the time of the call, not on a
        // particular ball.
        if (innings.IsPowerplay)
            return powerplayField;
        // Without a current bowler, the comparison with true fails and the seam field is used.
        // This agrees with Narrator.IsSpin, which also takes an unknown bowler for a fast one.
        return innings.CurrentBowler?.IsSpinner() == true ? spinField : seamField;
    }

    /// <summary>Strokes that fit any ball, even if the batsmen hit out or run more than one.</summary>
    public static readonly string[][] FirmStrokes =
    [
        [
            "Glanced",
            "Tickled",
            "Turned off the hip",
            "Helped round the corner",
            "Paddled",
            "Flicked late",
            "Swept fine",
            "Deflected fine",
            "Whipped off the toes",
            "Off the inside edge",
        ],
        [
            "Clipped",
            "Whipped",
            "Pulled",
            "Flicked",
            "Swept",
            "Swung away",
            "Heaved",
            "Hit across the line",
            "Pulled along the ground",
            "Dragged",
        ],
        [
            "Driven",
            "Punched",
            "Hit hard",
            "Clubbed",
            "Dug out",
            "Driven on the up",
            "Driven off the toes",
            "Hit off the bottom of the bat",
            "Mistimed",
        ],
        [
            "Driven",
            "Drilled",
            "Middled",
            "Jammed out",
            "Punched down the ground",
            "Driven off a good length",
            "Driven from the crease",
            "Hit flat",
            "Not quite middled",
        ],
        [
            "Cut",
            "Punched",
            "Driven",
            "Slapped",
            "Carved",
            "Forced off the back foot",
            "Chopped",
            "Driven square",
            "Cut off the stumps",
            "Sliced",
            "Driven with the wrists",
            "Thrashed",
        ],
        [
            "Steered",
            "Run down late",
            "Deflected",
            "Angled away",
            "Cut very late",
            "Off the outside edge",
            "Squeezed behind square",
            "Slid off the face",
        ],
    ];

    /// <summary>
    /// Gentle strokes, which Narrator leaves out in the last quarter of the innings, when the
    /// batsmen are hitting out, and for two runs or more. Rows must be in the same order of regions
    /// as in FirmStrokes. Strokes have no closing punctuation, because an end or a full stop is
    /// appended. Narrator finds words that don't suit the bowling by a case-sensitive search:
    /// "Played straight" and "down the ground" are passed over for spinners, so a changed wording
    /// must still match its word lists, or these must change with it.
    /// </summary>
    static readonly string[][] softStrokes =
    [
        ["Nudged fine", "Brushed off the pads", "Tucked away"],
        [
            "Worked away",
            "Turned",
            "Rolled off the wrists",
            "Nudged square",
            "Tucked off the hip",
            "Worked off middle stump",
        ],
        [
            "Pushed",
            "Eased",
            "Stroked",
            "Knocked down the ground",
            "Pushed off the back foot",
            "Played with a straight bat",
        ],
        ["Pushed", "Stroked", "Caressed", "Eased", "Played straight", "Tapped", "Pushed with soft hands"],
        ["Steered", "Pushed square"],
        ["Dabbed", "Guided", "Played with an open face", "Glided"],
    ];

    /// <summary>
    /// Row 0 has the 10 firm strokes followed by the 3 soft ones, 13 in all. Narrator keeps a deck
    /// for each array object, not for its contents, so these rows must be built once and kept: a
    /// table rebuilt for each ball would start new decks each time, and lines would be repeated too
    /// early. For the same reason, a stroke used from FirmStrokes can still come up from here.
    /// </summary>
    public static readonly string[][] Strokes = Combine(FirmStrokes, softStrokes);

    /// <summary>
    /// Strokes for matches in which the manager chooses the shot. Each region has only one shot: a glance, a pull, a
    /// drive or a late cut.
    /// </summary>
    public static readonly string[][] AimedStrokes =
    [
        ["Glanced", "Glanced fine", "Glanced late"],
        ["Pulled", "Pulled away", "Pulled hard"],
        ["Driven", "Driven hard", "Driven with a flourish"],
        ["Driven", "Driven hard", "Driven with the full face"],
        ["Driven", "Driven with the wrists", "Driven square"],
        ["Cut late", "Cut very late", "Cut fine"],
    ];

    /// <summary>
    /// Phrases for the result of the stroke, by the number of runs. They fit even if the batsmen need every run.
    /// </summary>
    public static readonly string[][] UrgentEnds =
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
            ", but {place} is too quick.",
            ", but {place} leaves no gap.",
            ". {bowler} likes that.",
            ", and {bowler} nods.",
            ". Tight from {bowler}.",
            ". {place} was waiting.",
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
            ", and they're home before {place} throws.",
            ", and {place} tidies up.",
            " into the gap.",
            ", short of {place}.",
            ", and well called.",
            ". A quick call, a quick single.",
            ". {batsman} calls, {mate} runs.",
            ", and {mate} was off at once.",
            ". {place} throws, but they're home.",
            ". He wanted another, {mate} didn't.",
            ", just wide of {place}.",
            ", and {place} keeps it to one.",
            ". {mate} has to hurry.",
            ", and they scamper through.",
            ", and {bowler} can live with that.",
            ", and {place} has to come in for it.",
            ". {bowler} glares at {place}.",
        ],
        [
            " to one side of {place}. Back for two.",
            ", and they turn for two.",
            ". Hard running!",
            " into the gap, and back they come.",
            ". {place} has to sprint.",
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
            ", a long run for {place}.",
            ". {place} saves a run on the rope.",
            ", and they keep on running.",
        ],
    ];

    /// <summary>
    /// Ends that would sound wrong when every run counts, so they are only used through Ends, when
    /// the batsmen aren't hitting out and the chase isn't close. The two empty rows are needed: Zip
    /// stops at the shorter table, so without them Ends would have only two rows, and a ball with
    /// three runs would be clamped to the row for a single.
    /// </summary>
    static readonly string[][] unhurriedEnds =
    [
        [
            ". They think better of it.",
            ". {mate} says no.",
            ". {mate} sends him back.",
            ", and nobody moves.",
            ". {place} dares them to run.",
            ". Nothing doing.",
        ],
        [
            ". Always a single there.",
            ". Easy running.",
            " to {place}, who takes his time.",
            ", no risk taken.",
            ". No call needed.",
            ". {batsman} trots through.",
            ". The scoreboard keeps ticking.",
            ". {batsman} is happy with that.",
            ". A word, a nod, a run.",
            ". A gentle jog.",
            ", and {place} is in no hurry.",
        ],
        [],
        [],
    ];

    /// <summary>
    /// The index is the number of runs, clamped to the last row, so row 3 also serves for more than
    /// three. A dot ball draws from 28 urgent and 6 unhurried ends. Each end brings its own leading
    /// space, comma or full stop: "Pushed" and ". {mate} says no." make "Pushed. {mate} says no.",
    /// and the full stop two characters before the slot tells FillSlots to capitalize the value.
    /// </summary>
    public static readonly string[][] Ends = Combine(UrgentEnds, unhurriedEnds);

    /// <summary>
    /// Chosen before anything else about the ball is looked at. The lines are drawn without a check
    /// for bowling or field, so they must suit both fast bowlers and spinners and name no fielding
    /// position. A slot must open the line or have at least two characters before it, because
    /// FillSlots looks two characters back to see whether a sentence begins.
    /// </summary>
    public static readonly string[] Wide =
    [
        "Too wide to reach.",
        "{bowler} loses his line.",
        "{batsman} lets it go, and out go the umpire's arms.",
        "Nowhere near the stumps: a free run.",
        "{bowler} has to bowl that one again.",
        "Way outside off.",
        "The keeper dives. {bowler} apologises.",
        "{bowler} tries too hard.",
        "It slips out of his hand.",
        "{batsman} would need a broom to reach that.",
    ];

    /// <summary>Balls that the batsman misses, or stops with his pads.</summary>
    public static readonly string[] Missed =
    [
        "{batsman} plays and misses.",
        "{batsman} reaches for it, and it beats the edge.",
        "Past {batsman}'s bat.",
        "{bowler} beats him.",
        "Too good for {batsman}.",
        "So close! {bowler} groans.",
        "Beaten! {batsman} smiles at {bowler}.",
        "Just past the edge. {bowler} has his hands on his head.",
        "{batsman} cuts, and cuts thin air.",
        "Between bat and pad, and over the stumps!",
        "{bowler} is sure he heard a nick. Nobody else did.",
        "It nips away, and past {batsman}'s bat.",
        "{batsman} is late on it.",
        "It turns past {batsman}'s bat.",
        "{batsman} plays for turn. There isn't any.",
        "{batsman} drives where the ball isn't.",
        "Bouncer! {batsman} is late on the pull.",
        "Into the pad. {bowler} appeals. Not out!",
        "{batsman} is hit on the pad, but it was going down leg.",
        "Off {batsman}'s thigh pad to the keeper.",
        "A big shout from {bowler}! Too high, says the umpire.",
        "{batsman} misses the sweep, and wears it on the pad.",
    ];

    /// <summary>Balls that the batsman tries to hit hard, but misses.</summary>
    public static readonly string[] SwungAndMissed =
    [
        "{batsman} swings and misses.",
        "A mighty swing from {batsman}, and no contact.",
        "No bat on that one. {bowler} grins.",
        "{batsman} swings. The keeper takes it.",
        "The slower one! {batsman} is through the shot far too early.",
        "{batsman} aims for the stands, and misses the ball.",
        "{batsman} nearly swings himself off his feet.",
        "Yorker! {batsman} can't get under it.",
        "Right in the blockhole, and under {batsman}'s bat.",
        "{batsman} backs away, {bowler} follows him, and there's no contact.",
        "Wide of off stump, but no wide. {batsman} can't reach it.",
        "Bouncer! {batsman} swings underneath it.",
        "{batsman} tries to scoop it, and misses.",
        "{batsman} throws everything at it, and hits nothing.",
        "{bowler} takes the pace off, and {batsman} finds only air.",
        "A wild heave from {batsman}. It just clears the stumps!",
        "Swing and a miss! {bowler} claps his hands.",
        "{batsman} charges, swings and misses. The keeper fumbles, luckily for him.",
        "Off the pad, as {batsman} tries to hit it out of the ground.",
        "{bowler} outfoxes {batsman}.",
    ];
    /// <summary>
    /// Used when byes were run and the ball was neither a dropped catch nor a leg bye, which are
    /// tested first. No line has a {place} slot: the keeper is the one who let the ball through,
    /// whereas {place} would be filled with a fielder from the region.
    /// </summary>
    public static readonly string[] Bye =
    [
        "Past the bat, past the keeper, and they run.",
        "The keeper misses it, and they're off.",
        "Nobody touches it, but they run all the same.",
        "It squeezes under the gloves.",
        "{batsman} and the keeper both miss.",
        "The keeper will hear about that one.",
    ];
    /// <summary>
    /// Tested before byes, so a ball marked as a leg bye gets one of these even if its byes are
    /// above zero. {mate} is the other player in the latest partnership, so "him" in that line is
    /// the batsman who faced the ball.
    /// </summary>
    public static readonly string[] LegBye =
    [
        "Off the pad, and they steal a leg bye.",
        "No bat, all pad, one run.",
        "It thuds into the pad and rolls away: a leg bye.",
        "{bowler} appeals, the batsmen run.",
        "Off the thigh pad, and {mate} calls him through.",
        "A leg bye, and a bruise to go with it.",
    ];
    /// <summary>
    /// A dropped catch comes before all other events of an ordinary ball, so one that also brought
    /// misfield runs is described here. Narrator adds a line about the match only if the target is
    /// reached or a close chase is in its last over. The eight lines are used up before the deck is
    /// shuffled again for the ninth drop.
    /// </summary>
    public static readonly string[] Dropped =
    [
        "Dropped! {batsman} can breathe again.",
        "In the air, in his hands, and out again!",
        "{bowler} can't believe it: that was a sitter.",
        "Put down! {batsman} looks to the heavens.",
        "The easiest of catches, and it's down. {bowler} turns away.",
        "Dropped! A life for {batsman}.",
        "{bowler} already had his arms up. Dropped!",
        "Spilled! Heads in hands all round.",
    ];
    /// <summary>
    /// Every line names {place}. If the fielder isn't known, GetUsualPlace subtracts the misfield
    /// runs to find where the ball was stopped. In region 4 of the seam field, one run that came
    /// from a misfield leaves 0 and gives "point", while two runs, one of them from a misfield,
    /// leave 1 and give "deep cover".
    /// </summary>
    public static readonly string[] Misfield =
    [
        "{place} is half asleep, and they steal a run.",
        "It bounces off {place}, and they run.",
        "{place} takes his eye off it.",
        "A gift from {place}.",
        "{place} fumbles, and away they go.",
        "{place} bends down for it, and comes up with grass.",
        "Butterfingers! {place} can't pick it up.",
        "{place} gets in a tangle, and {batsman} gets a free run.",
    ];

    /// <summary>Balls off which a fielder saves a run or two.</summary>
    public static readonly string[] Saved =
    [
        "{place} dives full length: runs saved.",
        "{place} slides, and the crowd applauds.",
        "That was past everybody but {place}.",
        "{bowler} owes {place} a drink.",
        "What a dive by {place}!",
        "Mud on his shirt, and runs saved: well done, {place}.",
    ];
    /// <summary>
    /// Used when the runs scored and the runs saved add up to exactly four: 2 and 2 draw from here,
    /// 1 and 1 from Saved. Only then can a line say that the ball was kept in or looked like four.
    /// The lines of Saved are copied into a new array, which therefore has its own deck.
    /// </summary>
    public static readonly string[] SavedFour =
    [
        .. Saved,
        "{place} throws himself at it, and keeps it in.",
        "{batsman} thinks it's four. {place} doesn't.",
    ];

    /// <summary>Joins the lines of two tables, row by row.</summary>
    static string[][] Combine(string[][] table, string[][] otherTable) =>
        [.. table.Zip(otherTable, (lines, otherLines) => (string[])[.. lines, .. otherLines])];
}
