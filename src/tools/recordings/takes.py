"""Takes a person's recordings, and tells what is still to be recorded."""

import collections
import json
import pathlib
import re
import sys

import numpy as np

from reader import lines, pronunciations, words
from recordings import BY_A_PERSON, RECORDINGS, opened, recorded, save, sum_of
from voice import RATE, STEP, levelled, softened


def trimmed(samples, text):
    """Without the room's noise around what is said. The quietest tenth tells how loud it is, unless there is no
    silence: then that would be a soft sound, such as the f of "fish". The click of the key that starts or stops a
    recorder goes too, since all that is said lasts longer, but for sounds such as [[t]]: beside these in a sentence it
    stays."""
    levels = np.sqrt((np.pad(samples, (0, -len(samples) % STEP)).reshape(-1, STEP) ** 2).mean(1))
    loud = np.flatnonzero(levels > np.clip(3 * np.quantile(levels, .1), levels.max() / 100, .08 * levels.max()))
    said = np.split(loud, np.flatnonzero(np.diff(loud) > 25) + 1)
    is_click = lambda part: len(said) > 1 and part[-1] - part[0] < 10
    if re.fullmatch(r'\[\[[^]]*\]\]', text): said = [max(said, key=lambda part: (levels[part] ** 2).sum())]
    while is_click(said[0]) and not re.match(r'\[\[[bdgkpt]', text): del said[0]
    while is_click(said[-1]) and not re.search(r'\[\[[bdgkpt]\w*\]\]$', text): del said[-1]
    said = np.concatenate(said)
    # A breath before the line is far softer than any word, and a moment's silence follows it. The s of "stop", "shh"
    # and a lone sound before others can be like that too.
    first_word = np.flatnonzero(levels[said] > .08 * levels[said].max())[0]
    silences = np.flatnonzero(np.diff(said[:first_word + 1]) > 6)
    if len(silences) and not re.match(r'\{?s ?[chkpqt]|\[\[.*\]\].', text, re.I):
        word = silences[-1] + 1
        if 18 < said[word] - said[0] < 90: said = said[word:]
    return samples[max(0, said[0] - 3) * STEP:(said[-1] + 7) * STEP]


def take(folder):
    """A person's recordings replace the voice's as long as their texts stand. The folder keeps these texts in a file,
    so that a recording isn't taken for what its line says later."""
    said, folder = lines(), pathlib.Path(folder)
    if folder.samefile(RECORDINGS): sys.exit(f'{folder} has the recordings of all lines: move yours to another folder')
    files = sorted(folder.glob('[!.]*'))
    if others := [file.name for file in files if file.stem not in said]:
        sys.exit('\n'.join([f'{folder} has files that are named like no line. "speak --list" has the names.', *others]))
    takes = collections.Counter(file.stem for file in files)
    if others := [file.name for file in files if takes[file.stem] > 1]:
        sys.exit('\n'.join([f'{folder} has several recordings of one line. Keep the best.', *others]))
    notes, unfinished = folder / '.texts.json', folder / '.texts.part'
    sums = {file: sum_of(file, more=file.stem) for file in files}
    texts = {sums[file]: said[file.stem] for file in files} | (json.loads(notes.read_bytes()) if notes.exists() else {})
    try:
        unfinished.write_text(json.dumps(texts))
        unfinished.replace(notes)
    except OSError as fault: sys.exit(f"The folder must keep what its recordings say, but can't be written to: {fault}")
    changed, odd = [], []
    for file in files:
        text = said[file.stem]
        with opened(file) as recording: samples, rate = recording.read(always_2d=True), recording.samplerate
        if not np.diff(samples, axis=0).any(): sys.exit(f'{file} is silent')
        if texts[sums[file]] != text:
            changed.append(f'{file.name}\t{text}')
            continue
        loudest = max(samples.T, key=np.std)  # the two channels of some microphones cancel each other
        spectrum, length = np.fft.rfft(loudest), len(samples) * RATE // rate
        spectrum[:100 * len(samples) // rate] = 0  # hum, steps, and a cheap microphone's level above zero
        resampled = np.fft.irfft(spectrum[:length // 2 + 1], length) * length / len(samples)
        heard = trimmed(resampled, text)
        loud = np.flatnonzero(np.abs(heard) > np.abs(heard).max() / 8)
        if loud[0] < STEP or loud[-1] >= len(heard) - STEP or np.diff(loud).max(initial=0) > RATE: odd.append(file.name)
        spoken = softened(heard, .003, .02)
        save(file.stem, levelled(spoken), text, BY_A_PERSON)
        print(f'Took {len(spoken) / RATE:.1f} of the {length / RATE:.1f} seconds of {file.name}')
    if odd: print('Listen to these. Something may be cut off, or a click or a second try be in them:', *odd, sep='\n')
    if changed: print('Record these anew. Their lines say something else by now:', *changed, sep='\n')


def to_record():
    """What the voice still says, for a person to read, with an example for each pure sound."""
    said, origins, examples = lines(), recorded(), {}
    pieces = [(word, *piece) for word, facts in words().items()
              for piece in re.findall(r'([^/]*)-(\w+)', facts['pronunciation'])]
    for word, letters, sound in sorted(pieces, key=lambda piece: piece[1] != piece[2]):  # "v" rather than the f of "of"
        examples.setdefault(said[f'phonemes.{sound}.1'], f'[{letters} as in {word}]')
    written = {tuple(re.findall(r'-(\w+)', word)): re.sub(r'-\w+|/', '', word) for word in pronunciations().split()}

    def spelt(word):
        sounds = tuple(word[1].replace("'", '').split())
        return written.get(sounds) or ' '.join(examples[said[f'phonemes.{sound}.1']] for sound in sounds)

    first = 'phonemes.', 'letter-names.', 'wordaudios.'
    for name in sorted(said, key=lambda name: (*(not name.startswith(start) for start in first), name)):
        if origins.get(name) == [said[name], BY_A_PERSON]: continue
        if name.startswith('letter-names.'): text = f"[the letter's name, {name.split('.')[1].upper()}]"
        else: text = re.sub(r'\{(.*?)\}', spelt, said[name])
        yield name, re.sub(r'\[\[.*?\]\]', lambda sound: examples.get(sound[0], sound[0][1:-1]), text)
