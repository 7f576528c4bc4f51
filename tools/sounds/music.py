"""The background music: calm pieces that may follow one another for an hour.

A tune is written as in "C4/1 E4+G4/0.5 -/2": notes, their length in beats, and rests; "|" only helps the eye.
"""

PIANO, VIBRAPHONE, GUITAR, BASS, HARP, STRINGS = 0, 11, 24, 32, 46, 49

# Bass note, its fifth, and the notes above, lowest first.
CHORDS = {
    "Cmaj9": ("C2", "G2", "E3 B3 D4 G4"),
    "Am9": ("A1", "E2", "G3 B3 C4 E4"),
    "Dm9": ("D2", "A2", "F3 A3 C4 E4"),
    "G13": ("G1", "D2", "F3 B3 E4 A4"),
    "Gsus": ("G1", "D2", "F3 A3 C4 E4"),
    "Em7": ("E2", "B2", "G3 B3 D4 G4"),
    "A7": ("A1", "E2", "G3 C#4 E4 A4"),
    "Fmaj9": ("F2", "C3", "E3 A3 C4 G4"),
    "Fm6": ("F2", "C3", "Ab3 C4 D4 G4"),
    "Fmaj7": ("F2", "C3", "A3 C4 E4 A4"),
    "Bbmaj9": ("Bb1", "F2", "D3 A3 C4 F4"),
    "Csus": ("C2", "G2", "F3 Bb3 D4 G4"),
    "C9": ("C2", "G2", "E3 Bb3 D4 G4"),
    "Am7": ("A1", "E2", "G3 C4 E4 A4"),
    "Gm9": ("G1", "D2", "F3 A3 Bb3 D4"),
    "Ebmaj9": ("Eb2", "Bb2", "G3 Bb3 D4 F4"),
}


def broken(chords, order, length):
    """Each chord note by note, in this order."""
    bars = []
    for chord in chords.split():
        notes = CHORDS[chord][2].split()
        bars.append(" ".join(f"{notes[i]}/{length}" if i is not None else f"-/{length}" for i in order))
    return " | ".join(bars)


def walking(chords, on_root, on_fifth):
    return " | ".join(f"{CHORDS[c][0]}/{on_root} {CHORDS[c][1]}/{on_fifth}" for c in chords.split())


def held(chords, beats):
    return " | ".join("+".join(CHORDS[c][2].split()) + f"/{beats}" for c in chords.split())


EVENING = ("Cmaj9 Am9 Dm9 G13 Em7 A7 Dm9 G13 "
           "Fmaj9 Fm6 Em7 Am9 Dm9 G13 Cmaj9 Gsus "
           "Cmaj9 Am9 Dm9 G13 Em7 A7 Dm9 Gsus")

HARBOUR = ("Fmaj7 Fmaj7 Dm9 Dm9 Bbmaj9 Bbmaj9 Csus C9 Am7 Dm9 Gm9 C9 Fmaj7 Dm9 Gm9 Csus "
           "Bbmaj9 Am7 Gm9 Fmaj7 Bbmaj9 Am7 Ebmaj9 Csus "
           "Fmaj7 Fmaj7 Dm9 Dm9 Bbmaj9 Bbmaj9 Csus C9 Am7 Dm9 Gm9 C9 Bbmaj9 Csus Fmaj7 Fmaj7")

PIECES = {
    "Evening": {
        "title": "Evening at the table",
        "beats per minute": 76,
        "beats": 24 * 4,
        "parts": [
            (GUITAR, 42, broken(EVENING, [0, 1, 2, 3, 2, 1, 3, 2], 0.5), 1),
            (BASS, 50, walking(EVENING, 3, 1), 0),
            (VIBRAPHONE, 78, """
                -/1 E5/1 D5/0.5 B4/1.5 | C5/1.5 B4/0.5 A4/2 | -/1 F5/1 E5/0.5 C5/1.5 | D5/1.5 C5/0.5 B4/2 |
                -/1 G5/1 E5/0.5 D5/1.5 | C#5/1.5 D5/0.5 E5/2 | F5/1 E5/1 D5/1 A4/1 | B4/3 -/1 |
                -/0.5 A4/0.5 C5/1 E5/2 | D5/1.5 C5/0.5 Ab4/2 | -/0.5 G4/0.5 B4/1 D5/2 | C5/1.5 B4/0.5 G4/2 |
                -/0.5 F4/0.5 A4/1 C5/1 E5/1 | D5/1 E5/0.5 D5/0.5 B4/2 | G4/1 C5/3 | -/4 |
                -/1 G5/1 E5/0.5 D5/1.5 | E5/1.5 D5/0.5 C5/2 | -/1 F5/1 E5/0.5 C5/1.5 | D5/1.5 E5/0.5 B4/2 |
                -/1 G5/1 E5/0.5 D5/1.5 | C#5/1.5 D5/0.5 E5/2 | F5/1 E5/0.5 D5/0.5 C5/1 A4/1 | D5/3 -/1""", 1.5),
        ],
    },
    "Harbour": {
        "title": "Harbour lights",
        "beats per minute": 92,
        "beats": 40 * 3,
        "parts": [
            (HARP, 38, broken(HARBOUR, [0, 1, 2, 3, 2, 1], 0.5), 1.5),
            (STRINGS, 26, held(HARBOUR, 3), 0.2),
            (BASS, 42, walking(HARBOUR, 2, 1), 0),
            (PIANO, 74, """
                -/3 | C5/2 A4/1 | F5/3 | E5/1 D5/1 A4/1 | D5/2 C5/1 | A4/3 | G4/1 A4/1 D5/1 | C5/3 |
                -/1 E5/1 C5/1 | F5/2 E5/1 | D5/1 Bb4/1 A4/1 | G4/2 Bb4/1 | A4/3 | F4/1 A4/1 E5/1 | D5/3 | C5/2 -/1 |
                F5/2 D5/1 | E5/1 C5/2 | D5/2 Bb4/1 | C5/1 A4/2 | D5/1 F5/1 A5/1 | G5/2 E5/1 | F5/1 D5/1 Bb4/1 | C5/3 |
                -/3 | C5/2 A4/1 | F5/3 | E5/1 D5/1 A4/1 | D5/2 C5/1 | A4/3 | G4/1 A4/1 D5/1 | C5/3 |
                -/1 E5/1 C5/1 | F5/2 E5/1 | D5/1 Bb4/1 A4/1 | G4/2 Bb4/1 | D5/2 C5/1 | Bb4/1 G4/2 | A4/3 | -/3""", 1.5),
        ],
    },
}
