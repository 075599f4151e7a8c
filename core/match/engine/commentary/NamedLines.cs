/*
 * Holds the templates for lines about fours, sixes and wickets, grouped by how the ball ended. The
 * strings aren't interpolated: {batsman}, {bowler}, {catcher}, {thrower} and {mate} are literal
 * text until a caller replaces them, so a misspelt name would compile and stay in the line. Every
 * line has {batsman}; the other names are optional. The boundary tables have one inner array for
 * each of six regions, in the same order, while the wicket tables are flat. The arrays are shared
 * and their elements can be written to, so callers must only read them.
 */
namespace Vantrel.Core;

/// <summary>Short commentary for boundaries and wickets that names the batsman, the bowler and the catcher.</summary>
static class NamedLines
{
    /// <summary>
    /// Fours along the ground, by region. The regions run from fine leg round to third man, as for a right-hander.
    /// </summary>
    public static readonly string[][] Ground =
    [
        [
            "{batsman} glances {bowler} past the keeper!",
            "Just a touch from {batsman}, and fine leg chases in vain!",
            "{bowler} strays onto the pads. {batsman} says thank you!",
            "{batsman} helps it on its way, very fine!",
            "{batsman} turns it so fine that nobody moves!",
        ],
        [
            "{batsman} hits {bowler} through midwicket!",
            "{batsman} pulls, and it's gone before anybody turns!",
            "{batsman} rolls his wrists and beats square leg!",
            "Short from {bowler}, and put away by {batsman}!",
            "{batsman} was waiting for that one!",
            "{batsman} cracks it into the gap on the leg side!",
        ],
        [
            "{batsman} drives {bowler} past mid-on!",
            "{batsman} drills it down the ground!",
            "Full from {bowler}, and {batsman} blasts it past mid-on!",
            "{batsman} leans on it, and mid-on gives up!",
            "{batsman} hits it back faster than it came!",
            "{batsman} hits it past {bowler}, past mid-on, past everybody!",
            "{batsman} drives it past {bowler}'s boot!",
            "{batsman} drives {bowler} wide of long-on!",
            "{batsman} times it, and long-on is too late!",
        ],
        [
            "{batsman} drives {bowler} past mid-off!",
            "Straight bat, full face: {batsman} beats mid-off!",
            "{batsman} threads it between {bowler} and mid-off!",
            "{batsman} hardly moves. Mid-off hardly sees it!",
            "{batsman} holds the pose. Why not?",
            "Just a push from {batsman}, and it runs and runs!",
            "{batsman} drives {bowler} wide of long-off!",
            "{batsman} leans on it, and long-off is too late!",
        ],
        [
            "{batsman} drives {bowler} through the covers!",
            "Width from {bowler}, and {batsman} cashes in!",
            "{batsman} hits it past point!",
            "{batsman} finds the gap on the off side!",
            "{batsman} goes down on one knee and creams it!",
            "{batsman} leans into it, and nobody gets there!",
        ],
        [
            "{batsman} steers {bowler} past backward point!",
            "Late, so late: {batsman} runs it down to third man!",
            "{batsman} opens the face, and third man is beaten!",
            "An edge from {batsman}, and it races away. {bowler} is fuming!",
            "{batsman} lets {bowler} do the work!",
        ],
    ];

    /// <summary>
    /// Fours hit in the air, by the same six regions as Ground, so index 4 is the cover region in
    /// both. The ball lands inside the rope, which is why some lines mention a bounce; a line in
    /// which it clears the rope belongs in Six. Position names count for
    /// MentionedFielders.AreStanding: "over mid-on" is refused when the known field has nobody
    /// there. In the cover region only the line with "the covers" names no position, because the
    /// pattern matches "cover" but not its plural. Keep at least one such line in each region, so
    /// that something is left for any field.
    /// </summary>
    public static readonly string[][] Lofted =
    [
        [
            "{batsman} scoops {bowler} over his shoulder!",
            "{batsman} lifts it over the keeper. What cheek!",
            "{batsman} laps it up and over!",
        ],
        [
            "{batsman} clips {bowler} over midwicket!",
            "Over square leg, one bounce, and {batsman} grins!",
            "{batsman} clears the ring and doesn't run!",
        ],
        [
            "{batsman} chips it over mid-on!",
            "{batsman} goes down the track and over the top!",
            "{batsman} sends it over {bowler}'s head!",
            "{batsman} lifts {bowler} wide of long-on!",
        ],
        [
            "{batsman} lofts {bowler} over mid-off!",
            "Up it goes off {batsman}'s bat, and it lands in no man's land!",
            "{batsman} makes room and goes over the top!",
            "{batsman} lifts {bowler} wide of long-off!",
        ],
        [
            "{batsman} lifts {bowler} over the covers!",
            "{batsman} carves it over point!",
            "Over extra cover, one bounce: {batsman} picked his spot!",
        ],
        [
            "{batsman} ramps {bowler} over the keeper!",
            "{batsman} leans back and lifts it over third man!",
            "Off {batsman}'s top edge, and safe!",
            "{batsman} flicks it over the keeper!",
            "A thick edge from {batsman}, over everybody!",
        ],
    ];

    /// <summary>
    /// Sixes, by the same regions as Ground. A named position is matched here too, even where the
    /// ball flies far over it: "over long-off" needs somebody at long-off once the field is known.
    /// In the cover region, "over cover" is satisfied by a fielder at extra cover, since the check
    /// looks for the name within the occupied one, but "Over extra cover" isn't satisfied by one at
    /// plain cover. Only the line about the front row fits any field there. The keeper isn't among
    /// the positions checked, so lines that mention him pass.
    /// </summary>
    public static readonly string[][] Six =
    [
        [
            "{batsman} hooks {bowler} into the crowd!",
            "Over fine leg and still going up: {batsman}!",
            "{batsman} picks it up off his hip, and it lands in row Z!",
            "{batsman} gets under it, and it goes all the way, very fine!",
        ],
        [
            "{batsman} sends {bowler} over midwicket and into orbit!",
            "{batsman} swings, and the crowd ducks!",
            "That one from {batsman} needs a passport!",
            "{bowler} drops it short. {batsman} drops it in the stand!",
            "A clean swing from {batsman}, and there goes somebody's drink!",
        ],
        [
            "{batsman} hits {bowler} back over his head!",
            "{batsman} clears his front leg, long-on and the rope!",
            "Long-on looks up, and {batsman} looks on!",
            "One for {batsman} to tell the grandchildren!",
            "{batsman} puts {bowler} on the roof!",
        ],
        [
            "{batsman} lifts {bowler} over long-off!",
            "High, straight, out of sight: {batsman}!",
            "{batsman} hits it so cleanly that nobody hears it!",
            "The sight screen takes a hit from {batsman}!",
            "{bowler} goes full. {batsman} goes further!",
        ],
        [
            "{batsman} goes inside out, over cover and over the rope!",
            "{batsman} slices {bowler} over point, all the way!",
            "Over extra cover: {batsman} makes it look easy!",
            "{batsman} carves it into the front row!",
        ],
        [
            "{batsman} uppercuts {bowler} over third man!",
            "{batsman} just helps it over the rope!",
            "{batsman} reverse-sweeps {bowler} into the crowd!",
            "{batsman} opens the face, and it sails over the keeper and the rope!",
        ],
    ];

    /// <summary>
    /// No line names a fielder or a position, so each fits any field and needs at most the names of
    /// the batsman and the bowler.
    /// </summary>
    public static readonly string[] Bowled =
    [
        "{bowler} rattles {batsman}'s stumps!",
        "Through the gate! {bowler} bowls {batsman}.",
        "{batsman} hears the worst sound in cricket.",
        "{batsman} misses, {bowler} doesn't.",
        "The bails are off, and so is {batsman}.",
        "{bowler} knocks {batsman} over.",
        "{batsman} looks back, and wishes he hadn't.",
        "Middle stump! {batsman} is bowled.",
    ];
    /// <summary>
    /// As with Bowled, two names are enough. The lines tell of pads, appeals or the umpire and
    /// never of the bat, since a ball that hits the bat first can't be leg before.
    /// </summary>
    public static readonly string[] LegBefore =
    [
        "On the pads, and {bowler} roars: {batsman} has to go.",
        "{bowler} traps {batsman} in front.",
        "{bowler} asks once. The finger goes up: {batsman} is out.",
        "{batsman} plays across the line, and it thuds into his pad.",
        "Dead in front: no doubt about {batsman}.",
        "{batsman} looks at the umpire. The umpire looks at the pavilion.",
        "Plumb! {batsman} doesn't even wait.",
        "{bowler} appeals, and up goes the finger: {batsman} is out.",
    ];
    /// <summary>
    /// Catches by a fielder other than the bowler. Each line has {catcher}, so his name must be
    /// known. One line has {bowler} as well and treats them as two people: with the same name in
    /// both, he would set the trap and then thank himself. Those catches have their own list below.
    /// </summary>
    public static readonly string[] Caught =
    [
        "{catcher} waits under it, and {batsman} knows.",
        "{batsman} picks out {catcher}.",
        "{catcher} holds on! {batsman} is out.",
        "{batsman} hits it high, higher, and into {catcher}'s hands.",
        "{batsman} goes for glory and finds {catcher}.",
        "{catcher} runs, stretches, and has {batsman}!",
        "{bowler} sets the trap, and {batsman} walks in: {catcher} says thank you.",
        "{batsman} hits it well. {catcher} catches it better.",
        "{batsman} skies it, and {catcher} doesn't drop those.",
        "{catcher} hurls the ball into the air: {batsman} is out.",
        "Safe hands, {catcher}! {batsman} trudges off.",
        "{batsman} wanted six. {catcher} wanted the catch.",
    ];
    /// <summary>
    /// Catches that the bowler takes off his own bowling. Each line has {bowler} and none has
    /// {catcher}, so his name appears once, as both the bowler and the catcher.
    /// </summary>
    public static readonly string[] CaughtByBowler =
    [
        "{batsman} hits it straight back, and {bowler} clings on!",
        "{batsman} chips it back, and {bowler} says thank you.",
        "Caught and bowled! {bowler} needs no help with {batsman}.",
        "{bowler} sticks out a hand, and it sticks: {batsman} is out.",
        "{batsman} drives, {bowler} dives. What a catch off his own bowling!",
        "A flat hit from {batsman}, a sharp catch: {bowler} does it all himself.",
    ];
    /// <summary>
    /// Catches off a thin edge, where {catcher} is the man behind the stumps. Two lines name only
    /// the batsman, so a new line may leave the catcher out, but it should still make clear that
    /// the ball was touched.
    /// </summary>
    public static readonly string[] CaughtBehind =
    [
        "A thin edge from {batsman}, and {catcher} has it.",
        "{batsman} pokes at it, and {catcher} does the rest.",
        "{bowler} finds {batsman}'s edge, and {catcher} holds on.",
        "Nicked behind: {batsman} needn't look round.",
        "{batsman} touched it, and {catcher} heard it.",
        "The faintest of touches, and {batsman} walks.",
    ];
    /// <summary>
    /// The only list with {thrower} and {mate}, the batsman's partner at the other end. It has
    /// neither {bowler} nor {catcher}, as a run out isn't credited to the bowler and nobody catches
    /// the ball. Two lines need only {batsman}, and two need all three names.
    /// </summary>
    public static readonly string[] RunOut =
    [
        "{mate} sends {batsman} back, but {thrower}'s throw is quicker.",
        "A direct hit from {thrower}! {batsman} is yards short.",
        "Yes! No! Sorry! {batsman} is run out.",
        "{thrower} swoops, throws and hits: {batsman} is run out.",
        "{batsman} takes on {thrower}'s arm, and loses.",
        "There was never a run there, and {batsman} pays for it.",
        "{batsman} dives, but {thrower} has already hit the stumps.",
        "{batsman} sets off, {mate} doesn't. {thrower} does the rest.",
    ];
    /// <summary>
    /// Here {catcher} stands for the keeper who breaks the wicket, though he has caught nothing, so
    /// the caller must fill that name in for stumpings too. The lines say that the batsman has left
    /// his crease, which sets them apart from CaughtBehind, where he has touched the ball.
    /// </summary>
    public static readonly string[] Stumped =
    [
        "{batsman} goes for a walk, and {catcher} breaks the wicket.",
        "{bowler} lures {batsman} out, and {catcher} whips off the bails.",
        "{batsman} comes out to meet it and misses: stumped!",
        "{catcher} is quicker than {batsman}'s back foot.",
        "Out of his crease, out of luck: {batsman} is stumped.",
        "{batsman} dances down the track, and {catcher} stops the music.",
    ];
}
