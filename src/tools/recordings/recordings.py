"""The project's recordings, each with a note of what it was made from."""

import contextlib
import hashlib
import sys

import soundfile

from reader import PROJECT
from voice import write

RECORDINGS = PROJECT / 'content/recordings'
BY_A_PERSON = 'by a person'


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


def sum_of(*files, more=''):
    return hashlib.sha256(b''.join(file.read_bytes() for file in files) + more.encode()).hexdigest()[:16].upper()
