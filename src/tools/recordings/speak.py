"""Records what the app says: all that has no recording yet, or one that was made from something else.

  speak              brings the recordings up to date
  speak FOLDER       takes a person's recordings from there, which bear the names of those that they replace
  speak --list       tells those names and their texts, sounds and words first, which need a person most
"""

import collections
import contextlib
import hashlib
import json
import os
import pathlib
import re
import sys
from concurrent.futures import ThreadPoolExecutor, as_completed

import numpy as np
import soundfile

from pronouncer import Pronouncer
from voice import RATE, STEP, Voice, levelled, softened, write

TOOL = pathlib.Path(__file__).resolve().parent
PROJECT = TOOL.parents[2]
TABLES = PROJECT / 'content/phrases/voice'
BUILT = PROJECT / 'build/play/content'
RECORDINGS = PROJECT / 'content/recordings'
BY_A_PERSON = 'by a person'
TEACHING = 'captain', 'characters', 'common-words'  # what teaches in lessons, by lists of phrases


def words():
    """What the word lists tell of each word."""
    listed = {word: facts for file in ('words', 'nonsense')
              for word, facts in json.loads((BUILT / f'words/{file}.json').read_bytes())['words'].items()}
    for word, facts in listed.items():
        if not isinstance(facts.get('pronunciation'), str): sys.exit(f'The listed word "{word}" has no pronunciation')
    return listed


def pronunciations():
    """How the words of books and of the word lists are said."""
    listed = (PROJECT / 'content/books/pronunciations.txt').read_bytes().decode()
    return listed + ''.join(f' {facts["pronunciation"]}' for facts in words().values())


def lines():
    """The texts of all that is said, by the names of their recordings."""
    said = {f'wordaudios.{word}.1': facts['audio'] for word, facts in words().items() if 'audio' in facts}
    for file in sorted((BUILT / 'phrases').glob('*.json')):
        for name, text in json.loads(file.read_bytes()).items():
            if said.setdefault(name, text) != text: sys.exit(f'{file}: "{name}" says something else elsewhere')
    for name, text in said.items():
        if not isinstance(text, str): sys.exit(f'"{name}" is no text: {json.dumps(text)}')
    return said


def told():
    """The names of what is told slowly: all stories and books, whose phrases the build collects, and what teaches."""
    lists = [file for file in (BUILT / 'phrases').glob('*.json')
             if file.stem in TEACHING or not (PROJECT / 'content/phrases' / file.name).exists()]
    return {name for file in lists for name in json.loads(file.read_bytes())}


@contextlib.contextmanager
def opened(file):
    try:
        with soundfile.SoundFile(file) as recording: yield recording
    except soundfile.LibsndfileError:
        sys.exit(f"{file} can't be read. WAV, FLAC, Ogg and MP3 files can.")


def recorded():
    """What each recording was made from: its text, and how it was said."""
    origins = {}
    for file in sorted(RECORDINGS.glob('[!.]*')):
        if file.suffix == '.part':
            file.unlink()
            continue
        origin = []
        if file.suffix == '.ogg':
            with opened(file) as recording: origin = recording.comment.split('\n')
        if len(origin) < 2:
            sys.exit(f"{file} wasn't made by this tool.\n"
                     'Move your own recordings to another folder, and run "speak FOLDER": it takes them from there.')
        origins[file.stem] = origin
    return origins


def save(name, samples, *origin):
    unfinished = RECORDINGS / f'{name}.part'
    write(unfinished, samples, '\n'.join(origin))
    unfinished.rename(RECORDINGS / f'{name}.ogg')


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


def sum_of(*files, more=''):
    return hashlib.sha256(b''.join(file.read_bytes() for file in files) + more.encode()).hexdigest()[:16].upper()


def due(said, origins):
    """What has no recording, or one that was made from something else, with what to make it from."""
    voice = sum_of(TOOL / 'voice.py', TOOL / 'requirements.txt')
    pronouncer, slow = Pronouncer(TABLES, pronunciations().split()), told()
    new, faults = {}, []
    for name, text in said.items():
        try: origin = [text, pronouncer.pronounce(text, name in slow), voice]
        except ValueError as fault: faults.append(f'"{name}" {fault}: "{text}"')
        else:
            if origins.get(name) not in (origin, [text, BY_A_PERSON]): new[name] = origin
    if faults: sys.exit('\n'.join(faults))
    return new


def speak():
    said, origins = lines(), recorded()
    new = due(said, origins)
    for name in origins.keys() - said.keys(): (RECORDINGS / f'{name}.ogg').unlink()
    if new: record(new)
    else: print('Everything is recorded')
    # By this the project's tests know that all recordings are said as the reader and its tables tell.
    reader = TOOL / 'speak.py', TOOL / 'pronouncer.py', TABLES / 'phonemes.json', TABLES / 'sounds.json'
    (TABLES / 'sum.txt').write_text(sum_of(*reader, more=pronunciations()))


def record(new):
    voice = Voice(PROJECT / 'build/voice/package/voices/bf_emma.bin')
    pool = ThreadPoolExecutor(len(os.sched_getaffinity(0)))
    say = lambda name: save(name, voice.say(new[name][1]), *new[name])
    try:
        for count, done in enumerate(as_completed([pool.submit(say, name) for name in new]), 1):
            done.result()
            print(f'\rRecorded {count} of {len(new)}', end='', flush=True)
        print()
    finally:
        pool.shutdown(cancel_futures=True)


if __name__ == '__main__':
    try:
        match sys.argv[1:]:
            case []: speak()
            case ['--list']:
                for line in to_record(): print(*line, sep='\t')
            case [folder] if os.path.isdir(folder): take(folder)
            case [name] if name != '--help': sys.exit(f'There is no folder "{name}"')
            case _: print(__doc__)
    except KeyboardInterrupt:
        sys.exit('\nStopped. Run this again to go on.')
